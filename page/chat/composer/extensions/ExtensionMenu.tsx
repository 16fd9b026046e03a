import { NextChatExtensionMenu } from './NextChatExtensionMenu'
import type { NextChatExtensionDraft } from './nextChatExtensions'
import { SessionExtensionMenu } from './SessionExtensionMenu'

interface Props {
  /** Null on the home screen, where the menu changes the draft. */
  sessionId: string | null
  /** Without a draft the menu shows which extensions are enabled in the settings. */
  nextChatExtensionDraft?: NextChatExtensionDraft
  onNextChatExtensionDraftChange?: (draft: NextChatExtensionDraft) => void
}

/** Menu that switches a chat's extensions on and off. */
export function ExtensionMenu(props: Props) {
  const { sessionId, nextChatExtensionDraft, onNextChatExtensionDraftChange } = props
  if (sessionId) return <SessionExtensionMenu key={sessionId} sessionId={sessionId} />
  if (!onNextChatExtensionDraftChange) return null
  return (
    <NextChatExtensionMenu
      chosenDraft={nextChatExtensionDraft}
      onDraftChange={onNextChatExtensionDraftChange}
    />
  )
}
