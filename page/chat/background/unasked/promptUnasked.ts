import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import { chatQueueStore } from '../../../core/queue/chatQueueStore'
import { type Author, findObstacle } from '../../../core/sending/findObstacle'
import { readSituation } from '../../../core/sending/situation'
import { startTurn } from '../../../core/session/startTurn'
import { getDraft } from '../../composer/drafts'
import { type Rewrite, rewriteMessage } from '../../turn/rewriteMessage'
import { isStopped } from './stoppedSessions'

interface Occasion {
  author?: Author
  /** The user has stopped the session, but would want this all the same. */
  isWelcome?: boolean
  /** Hears of the end of the turn, unless the user stopped it. */
  onFinish?: (error?: string) => void
}

/** Why the page can't write to a session by itself now; nothing when it can. */
export const findObstacleIn = (
  sessionId: string,
  { author = 'report', isWelcome }: Occasion = {},
): string | undefined =>
  findObstacle(author, readSituation(sessionId), {
    isStopped: !isWelcome && isStopped(sessionId),
    isWriting:
      getDraft(sessionId).trim() !== '' || chatQueueStore.getSnapshot(sessionId).editedId !== null,
  })

const inSilence = () => {}

/**
 * What the page writes to an agent by itself goes through here. False when the session can't take
 * it, or its user wants none of it; then nothing is sent.
 */
export const promptUnasked = (
  sessionId: string,
  msg: string,
  images: ChatSubmission['images'] = [],
  occasion: Occasion = {},
): boolean =>
  findObstacleIn(sessionId, occasion) === undefined &&
  startTurn(sessionId, { msg, images }, occasion.onFinish ?? inSilence)

/** Lets the agent answer a message of the user's once more, whose turn was cut off. */
export const repeatUnasked = (
  sessionId: string,
  message: Omit<Rewrite, 'mode'>,
  callbacks: Parameters<typeof rewriteMessage>[2],
): boolean =>
  findObstacleIn(sessionId, { author: 'resume' }) === undefined &&
  rewriteMessage(sessionId, { ...message, mode: 'edit' }, callbacks)
