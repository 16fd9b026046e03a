import { useEffect, useRef } from 'react'
import { hasBackendStopped } from '../../../core/acp/windowBackend'
import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { sendMessage } from '../../../core/sending/sendMessage'
import { stopSpeechPlayback } from '../../voice/speechQueue'
import {
  clearAttachments,
  getAttachments,
  useAttachmentsPart,
  withholdAttachments,
} from '../attachments/attachmentStore'
import { clearDraft, getDraft, withholdDraft } from '../drafts'
import { moveUnsent } from '../moveUnsent'
import type { SendOptions, TextBoxControls } from '../textBox/textBoxControls'
import { buildSubmission, isAnyLoading } from './buildSubmission'

interface Options {
  chat: string
  /** On the home screen: creates a chat with the message. Returns its id unless that fails. */
  openChat?: (submission: ChatSubmission) => Promise<string | undefined>
  isDictating: boolean
  /** Called after sending. `isOnItsWay` is false if the message was only queued. */
  onSent: (isOnItsWay: boolean) => void
}

const isLoadingAnything = (chat: string) => {
  const { images, files } = getAttachments(chat)
  return isAnyLoading([...images, ...files])
}

/** Returns a function that sends the composer's content as soon as all attachments are loaded. */
export function useSending({
  chat,
  openChat,
  isDictating,
  onSent,
}: Options): TextBoxControls['send'] {
  const send = useStableCallback(async ({ whileDictating = false }: SendOptions = {}) => {
    // If the backend has ended, the draft is kept for the next window.
    if (hasBackendStopped() || (isDictating && !whileDictating)) return
    if (isLoadingAnything(chat)) return sendOnceLoaded()
    const text = getDraft(chat)
    const attachments = getAttachments(chat)
    const submission = buildSubmission(text, attachments)
    if (!submission.msg && submission.images.length === 0) return

    let opened: string | undefined
    if (openChat) {
      // Not later, since the reply may already be spoken when the chat opens.
      stopSpeechPlayback()
      const opening = openChat(submission)
      // The queue stores the message now, so a reload must not restore it as a draft too.
      const storeAgain = [withholdDraft(chat, text), withholdAttachments(chat, attachments)]
      opened = await opening
      for (const store of storeAgain) store()
      if (!opened) return
    }
    const isOnItsWay = !!opened || sendMessage(chat, submission, text)
    if (isOnItsWay && !opened) stopSpeechPlayback()
    clearDraft(chat, text)
    clearAttachments(chat, attachments)
    // What was added meanwhile is meant for the new chat.
    if (opened) moveUnsent(chat, opened)
    onSent(isOnItsWay)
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
