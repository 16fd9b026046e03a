import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { useFrozen } from '../../../core/hooks/useFrozen'
import { getExtensionDisplayName } from '../../../ui/extensionNames'
import { ToastService } from '../../../ui/toasts/ToastService'
import { ExtensionSelectionMenu } from './ExtensionSelectionMenu'
import type { ExtensionToggleItem } from './extensionToggleItem'
import { bottomMenuExtensionSelectionMessages as messages } from './messages'
import {
  createExtensionDraft,
  isExtensionInDraft,
  type NextChatExtensionDraft,
  toggleExtensionInDraft,
} from './nextChatExtensions'
import { useDelayedSort } from './useDelayedSort'

interface Props {
  /** Without a draft the next chat starts with the extensions that are enabled in the settings. */
  chosenDraft?: NextChatExtensionDraft
  onDraftChange: (draft: NextChatExtensionDraft) => void
}

/** Menu that chooses the extensions for the next chat. */
export function NextChatExtensionMenu({ chosenDraft, onDraftChange }: Props) {
  const intl = useIntl()
  const { extensionsList } = useConfig()
  const draft = useMemo(
    () => chosenDraft ?? createExtensionDraft(extensionsList),
    [chosenDraft, extensionsList],
  )
  const { togglingNames, isSortPending, toggle, finish } = useDelayedSort()
  const shownDraft = useFrozen(draft, togglingNames.size > 0)

  function change(extension: ExtensionToggleItem) {
    onDraftChange(toggleExtensionInDraft(draft, extension))
    const text = isExtensionInDraft(extension, draft)
      ? messages.extensionWillBeDisabled
      : messages.extensionWillBeEnabled
    ToastService.getInstance().success({
      title: intl.formatMessage(messages.extensionUpdated),
      msg: intl.formatMessage(text, { name: getExtensionDisplayName(extension.name, intl) }),
    })
  }

  return (
    <ExtensionSelectionMenu
      extensions={extensionsList.map((extension) => ({
        ...extension,
        enabled: isExtensionInDraft(extension, shownDraft),
      }))}
      description={intl.formatMessage(messages.extensionsForNewChats)}
      togglingNames={togglingNames}
      isSortPending={isSortPending}
      onToggle={(extension) => toggle(extension.name, () => change(extension))}
      onClose={finish}
    />
  )
}
