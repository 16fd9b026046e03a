import { useEffect, useRef } from 'react'
import { hasBackendStopped } from '../../../core/acp/windowBackend'
import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { sendMessage } from '../../../core/sending/sendMessage'
import { stopSpeechPlayback } from '../../voice/speechQueue'
import {
  clearAttachments,
  getAttachments,
  getReadyAttachments,
  useAttachmentsPart,
  withholdAttachments,
} from '../attachments/attachmentStore'
import { clearDraft, getDraft, restoreUnsent, withholdDraft } from '../drafts'
import { moveUnsent } from '../moveUnsent'
import type { SendOptions, TextBoxControls } from '../textBox/textBoxControls'
import { buildSubmission, isAnyLoading } from './buildSubmission'

interface Options {
  chat: string
  /** On the home screen: creates a chat with the message. Returns its id unless that fails. */
  openChat?: (submission: ChatSubmission) => Promise<string | undefined>
  /** During a dictation: ends it, and sends once the last words are written. */
  finishDictation?: () => void
  /** Called after sending. `isOnItsWay` is false if the message was only queued. */
  onSent: (isOnItsWay: boolean) => void
}

const isLoadingAnything = (chat: string) => {
  const { images, files } = getAttachments(chat)
  return isAnyLoading([...images, ...files])
}

function readContent(chat: string) {
  const text = getDraft(chat)
  // Failed ones stay in the composer, so that the user sees that they weren't sent.
  const attachments = getReadyAttachments(chat)
  return { text, attachments, submission: buildSubmission(text, attachments) }
}

type Content = ReturnType<typeof readContent>

const hasContent = ({ submission: { msg, images } }: Content) => msg !== '' || images.length > 0

/** Empties the composer, except for what the user has added since the content was read. */
function clearContent(chat: string, { text, attachments }: Content) {
  clearDraft(chat, text)
  clearAttachments(chat, attachments)
}

/** Returns false if the message was only queued. */
function sendToSession(chat: string, content: Content): boolean {
  const isOnItsWay = sendMessage(chat, content.submission, content.text)
  if (isOnItsWay) stopSpeechPlayback()
  clearContent(chat, content)
  return isOnItsWay
}

/**
 * Returns false if no session could be created. The composer then keeps its content. `isRestSent`
 * tells whether what the user has added meanwhile goes out too, behind the first message.
 */
async function sendToNewSession(
  chat: string,
  content: Content,
  openChat: NonNullable<Options['openChat']>,
  isRestSent: () => boolean,
): Promise<boolean> {
  // Not later, since the reply may already be spoken when the chat opens.
  stopSpeechPlayback()
  const opening = openChat(content.submission)
  // The queue stores the message now, so a reload must not restore it as a draft too.
  const storeAgain = [
    withholdDraft(chat, content.text),
    withholdAttachments(chat, content.attachments),
  ]
  const sessionId = await opening
  for (const store of storeAgain) store()
  if (!sessionId) {
    restoreUnsent(chat, content.text)
    return false
  }
  const sendsRest = isRestSent()
  clearContent(chat, content)
  // What is left or was added meanwhile belongs to the new chat.
  moveUnsent(chat, sessionId)
  const rest = readContent(sessionId)
  if (sendsRest && hasContent(rest)) sendToSession(sessionId, rest)
  return true
}

/** Returns a function that sends the composer's content as soon as all attachments are loaded. */
export function useSending({
  chat,
  openChat,
  finishDictation,
  onSent,
}: Options): TextBoxControls['send'] {
  const isOpening = useRef(false)
  /** Describes the content with which the user pressed Enter again while the chat was created. */
  const sentMeanwhile = useRef<string>(undefined)
  const send = useStableCallback(async ({ whileDictating = false }: SendOptions = {}) => {
    // If the backend has ended, the draft is kept for the next window.
    if (hasBackendStopped()) return
    if (finishDictation && !whileDictating) return finishDictation()
    if (isLoadingAnything(chat)) return sendOnceLoaded()
    const content = readContent(chat)
    if (!hasContent(content)) return
    if (!openChat) return onSent(sendToSession(chat, content))
    if (isOpening.current) {
      sentMeanwhile.current = describeContent(chat)
      return
    }
    isOpening.current = true
    const isRestSent = () => sentMeanwhile.current === describeContent(chat)
    const isSent = await sendToNewSession(chat, content, openChat, isRestSent)
    isOpening.current = false
    sentMeanwhile.current = undefined
    if (isSent) onSent(true)
  })
  const sendOnceLoaded = useSendOnceLoaded(chat, send)
  return send
}

const describeContent = (chat: string) => {
  const { images, files } = getAttachments(chat)
  const attached = [...images, ...files].filter(({ error }) => !error).map(({ id }) => id)
  return JSON.stringify([getDraft(chat), attached])
}

/** Sends nothing if the user has changed the content meanwhile, or an attachment has failed. */
function useSendOnceLoaded(chat: string, send: () => void) {
  const awaited = useRef<string>(undefined)
  const isLoading = useAttachmentsPart(chat, () => isLoadingAnything(chat))
  useEffect(() => {
    if (isLoading || awaited.current === undefined) return
    const isUnchanged = awaited.current === describeContent(chat)
    awaited.current = undefined
    if (isUnchanged) send()
  }, [chat, isLoading, send])
  return () => {
    awaited.current = describeContent(chat)
  }
}
