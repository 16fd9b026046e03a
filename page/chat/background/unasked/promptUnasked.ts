import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import type { PromptText } from '../../../core/consent/promptText'
import { chatQueueStore } from '../../../core/queue/chatQueueStore'
import { type Author, findObstacle } from '../../../core/sending/findObstacle'
import { readSituation } from '../../../core/sending/situation'
import { startTurn } from '../../../core/session/startTurn'
import { getDraft } from '../../composer/drafts'
import { isEditingMessage } from '../../messages/user/isEditingMessage'
import { type Rewrite, rewriteMessage } from '../../turn/rewriteMessage'
import { isStopped } from './stoppedSessions'

interface Occasion {
  author?: Author
  /** Allows the prompt even if the user has stopped the session. */
  isWelcome?: boolean
  /** Called at the end of the turn, unless the user stopped it. */
  onFinish?: (error?: string) => void
}

/** Returns why no automatic prompt can be sent to a session now, or undefined if one can. */
export const findObstacleIn = (
  sessionId: string,
  { author = 'report', isWelcome }: Occasion = {},
): string | undefined =>
  findObstacle(author, readSituation(sessionId), {
    isStopped: !isWelcome && isStopped(sessionId),
    isWriting:
      getDraft(sessionId).trim() !== '' ||
      chatQueueStore.getSnapshot(sessionId).editedId !== null ||
      isEditingMessage(sessionId),
  })

const ignoreEnd = () => {}

/**
 * Sends a prompt that the user hasn't asked for. Returns false without sending it if the session
 * can't take it or the user has stopped the session.
 */
export const promptUnasked = (
  sessionId: string,
  msg: PromptText,
  images: ChatSubmission['images'] = [],
  occasion: Occasion = {},
): boolean =>
  findObstacleIn(sessionId, occasion) === undefined &&
  startTurn(sessionId, { msg, images }, occasion.onFinish ?? ignoreEnd)

/** Sends the user's message of a cut-off turn again, replacing its first copy. */
export const repeatUnasked = (
  sessionId: string,
  message: Omit<Rewrite, 'mode'>,
  callbacks: Parameters<typeof rewriteMessage>[2],
): boolean =>
  findObstacleIn(sessionId, { author: 'resume' }) === undefined &&
  rewriteMessage(sessionId, { ...message, mode: 'edit' }, callbacks)
