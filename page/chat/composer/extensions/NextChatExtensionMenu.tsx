import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { useFrozen } from '../../../core/hooks/useFrozen'
import { getExtensionDisplayName } from '../../../ui/extensionNames'
import { ToastService } from '../../../ui/toasts/ToastService'
import { ExtensionSelectionMenu } from './ExtensionSelectionMenu'
import type { ExtensionToggleItem } from './extensionToggleItem'
import { bottomMenuExtensionSelectionMessages as messages } from './messages'
import { isExtensionInDraft, type NextChatExtensionDraft } from './nextChatExtensions'
import { useDelayedSort } from './useDelayedSort'

interface Props {
  /** Without a draft the next chat starts with the extensions that are enabled in the settings. */
  draft?: NextChatExtensionDraft
  onDraftChange: (draft: NextChatExtensionDraft) => void
}

/** Menu that chooses the extensions for the next chat. */
export function NextChatExtensionMenu({ draft, onDraftChange }: Props) {
  const intl = useIntl()
  const { extensionsList } = useConfig()
  const { togglingNames, isSortPending, toggle, finish } = useDelayedSort()
  const shownDraft = useFrozen(draft, togglingNames.size > 0)

  function change({ name, enabled }: ExtensionToggleItem) {
    onDraftChange(new Map(draft).set(name, !enabled))
    const text = enabled ? messages.extensionWillBeDisabled : messages.extensionWillBeEnabled
    ToastService.getInstance().success({
      title: intl.formatMessage(messages.extensionUpdated),
      msg: intl.formatMessage(text, { name: getExtensionDisplayName(name, intl) }),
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
