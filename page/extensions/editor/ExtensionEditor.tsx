import type { RefObject } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { removeExtensionFromConfig } from '../../core/extensions/changeDefaultExtensions'
import type { ConfiguredExtension, ExtensionConfig } from '../../core/extensions/extensionConfig'
import {
  defaultExtensionFormState,
  extensionConfigToFormState,
} from '../../core/extensions/extensionForm'
import { extensionsViewMessages } from '../list/messages'
import { ExtensionModal } from './ExtensionModal'
import type { ExtensionDraft } from './extensionDraft'
import { extensionEditorMessages as messages } from './messages'
import { useExtensionSave } from './useExtensionSave'

/** The extension to edit. With neither field set, a new one is created. */
export interface EditedExtension {
  existing?: ConfiguredExtension
  /** Partial configuration from an install link, for the user to complete. */
  fromLink?: ExtensionConfig
}

interface Props extends EditedExtension {
  draft: RefObject<ExtensionDraft | null>
  onClose: () => void
  onAdded: (name: string) => void
}

export function ExtensionEditor({ existing, fromLink, draft, onClose, onAdded }: Props) {
  const { formatMessage } = useIntl()
  const { removeExtension } = useConfig()
  const save = useExtensionSave()
  if (existing)
    return (
      <ExtensionModal
        title={formatMessage(messages.updateExtension)}
        submitLabel={formatMessage(messages.saveChanges)}
        modalType="edit"
        draft={draft}
        initialData={extensionConfigToFormState(existing)}
        onClose={onClose}
        onSubmit={(form) => save(form, existing)}
        onDelete={(name) =>
          removeExtensionFromConfig({
            name,
            removeFromConfig: () => removeExtension(name, existing.configKey),
          })
        }
      />
    )
  const texts = fromLink ? messages : extensionsViewMessages
  return (
    <ExtensionModal
      title={formatMessage(texts.addCustomExtension)}
      submitLabel={formatMessage(texts.addExtension)}
      modalType="add"
      draft={draft}
      initialData={fromLink ? extensionConfigToFormState(fromLink) : defaultExtensionFormState()}
      onClose={onClose}
      onSubmit={async (form) => {
        await save(form)
        onAdded(form.name)
      }}
    />
  )
}
