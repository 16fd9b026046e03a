import { NextChatExtensionMenu } from './NextChatExtensionMenu'
import type { NextChatExtensionDraft } from './nextChatExtensions'
import { SessionExtensionMenu } from './SessionExtensionMenu'

interface Props {
  /** None on the home screen, where the menu changes the draft. */
  sessionId: string | null
  /** None until the user has chosen: then the menu shows the configured extensions. */
  nextChatExtensionDraft?: NextChatExtensionDraft
  onNextChatExtensionDraftChange?: (draft: NextChatExtensionDraft) => void
}

/** Switches the extensions of a chat on and off. */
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
