import { useEffect, useRef } from 'react'
import type { ChatSubmission, SubmitAnswer } from '../../../core/chat/chatSubmission'
import { useStableCallback } from '../../../core/useStableCallback'
import { stopSpeechPlayback } from '../../voice/speech'
import { clearAttachments, getAttachments, useAttachmentsPart } from '../attachments/attachments'
import { clearDraft, getDraft } from '../drafts'
import { chatHistoryStore } from '../history/chatHistoryStore'
import { detectInterruption } from '../queue/detectInterruption'
import type { MessageQueue } from '../queue/useMessageQueue'
import type { SendOptions, TextBoxControls } from '../textBox/textBoxControls'
import { buildSubmission, chooseSendStep, isAnyLoading, listFilePaths } from './submission'

interface Options {
  chat: string
  hasSession: boolean
  isBusy: boolean
  isReady: boolean
  isDictating: boolean
  submit: (submission: ChatSubmission) => SubmitAnswer | Promise<SubmitAnswer>
  queue: Pick<MessageQueue, 'add' | 'resume'>
  onSent: () => void
}

const isLoadingAnything = (chat: string) => {
  const { images, files } = getAttachments(chat)
  return isAnyLoading([...images, ...files])
}

function readContent(chat: string) {
  const text = getDraft(chat)
  const attachments = getAttachments(chat)
  return { text, attachments, submission: buildSubmission(text, attachments) }
}
type Content = ReturnType<typeof readContent>

/** Sends what the composer holds, or queues it. The composer is emptied of what has left it. */
export function useSending(options: Options): TextBoxControls['send'] {
  const { chat } = options

  function clear({ text, attachments }: Content) {
    clearDraft(chat, text)
    clearAttachments(chat, attachments)
    options.onSent()
  }

  async function sendNow(content: Content) {
    stopSpeechPlayback()
    const { text, attachments, submission } = content
    const finish = () => {
      chatHistoryStore.addMessage(text.trim() ? text : listFilePaths(attachments).join(' '))
      if (submission.msg && !detectInterruption(submission.msg)) options.queue.resume()
      clear(content)
    }
    const answer = options.submit(submission)
    // At once, so that the next Enter finds the composer empty.
    if (!(answer instanceof Promise)) return answer === false ? undefined : finish()
    const isSent = await answer.then((sent) => sent !== false).catch(() => false)
    if (isSent) finish()
  }

  const send = useStableCallback(({ whileDictating = false }: SendOptions = {}) => {
    const content = readContent(chat)
    const { msg, images } = content.submission
    const step = chooseSendStep({
      ...options,
      isDictating: options.isDictating && !whileDictating,
      hasContent: msg !== '' || images.length > 0,
      isLoading: isLoadingAnything(chat),
    })
    if (step === 'wait') sendOnceLoaded()
    else if (step === 'send') void sendNow(content)
    else if (step === 'queue') {
      options.queue.add(content.submission, content.text)
      clear(content)
    }
  })
  const sendOnceLoaded = useSendOnceLoaded(chat, send)
  return send
}

const describeContent = (chat: string) => {
  const { images, files } = getAttachments(chat)
  const attached = [...images, ...files].filter(({ error }) => !error).map(({ id }) => id)
  return JSON.stringify([getDraft(chat), attached])
}

/** Not if the user has gone on writing meanwhile, or something couldn't be loaded. */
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
