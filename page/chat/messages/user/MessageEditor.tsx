import { X } from 'lucide-react'
import { type KeyboardEvent, type ReactNode, useEffect, useId, useRef, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { isAcpReconnecting } from '../../../core/acp/connection'
import { isAgentReachable } from '../../../core/acp/isAgentReachable'
import type { ImageAttachment } from '../../../core/chat/chatMessage'
import { chatStoreReader, subscribeSession } from '../../../core/chat/store'
import { allowsRewriting } from '../../../core/session/updateMessage'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { isComposingKey } from '../../../ui/isComposingKey'
import { placeCaretAtEnd } from '../../../ui/placeCaretAtEnd'
import { detectTextDirection } from '../../markdown/detectTextDirection'
import { baseChatMessages } from '../../session/messages'
import { loadingQemMessages } from '../../status/messages'
import type { EditMode, EditOutcome } from '../conversationActions'
import { userMessageMessages as messages } from './messages'

interface Props {
  sessionId: string
  /** Current text of the message. */
  text: string
  /** Initial text of the editor. */
  draft: string
  images: readonly ImageAttachment[]
  /** Saves the message, and closes the editor if it was sent. */
  onSave: (text: string, mode: EditMode, images: readonly ImageAttachment[]) => Promise<EditOutcome>
  onClose: () => void
}

const bold = (words: ReactNode[]) => <b className="font-medium text-text-primary">{words}</b>

/** Edits a message of the user, in this session or in a fork. */
export function MessageEditor({ sessionId, text, images, onSave, onClose, ...props }: Props) {
  const { formatMessage } = useIntl()
  const [draft, setDraft] = useState(props.draft)
  const [removed, setRemoved] = useState<readonly number[]>([])
  const kept = images.filter((_, index) => !removed.includes(index))
  const [problem, setProblem] = useState<MessageDescriptor>()
  const isEmpty = problem === messages.emptyError
  const problemId = useId()
  const input = useRef<HTMLTextAreaElement>(null)
  const box = useRef<HTMLDivElement>(null)

  useEffect(() => {
    const { current } = input
    if (!current) return
    current.focus({ preventScroll: true })
    placeCaretAtEnd(current)
    current.scrollTop = current.scrollHeight
    box.current?.scrollIntoView({ block: 'nearest' })
  }, [])

  useEffect(() => {
    if (!problem || isEmpty) return
    function clearOnceFree() {
      const snapshot = chatStoreReader.getSnapshot(sessionId)
      if (snapshot && allowsRewriting(snapshot) && isAgentReachable()) setProblem(undefined)
    }
    // The agent may have finished while the chat was hidden.
    clearOnceFree()
    return subscribeSession(sessionId, clearOnceFree)
  }, [sessionId, problem, isEmpty])

  async function save(mode: EditMode) {
    const isUnchanged = draft.trim() === text.trim() && removed.length === 0
    if (!draft.trim() && kept.length === 0) setProblem(messages.emptyError)
    else if (mode === 'edit' && isUnchanged) return onClose()
    else if ((await onSave(draft, mode, kept)) === 'refused')
      setProblem(isAcpReconnecting() ? baseChatMessages.reconnecting : loadingQemMessages.streaming)
    // If the editor stays open: on a button, what is typed next would go to the composer.
    input.current?.focus({ preventScroll: true })
  }

  function onKeyDown(event: KeyboardEvent) {
    if (isComposingKey(event)) return
    const isFork = event.key === 'Enter' && (event.metaKey || event.ctrlKey)
    if (event.key !== 'Escape' && !isFork) return
    event.preventDefault()
    event.stopPropagation()
    if (isFork) save('fork')
    else onClose()
  }

  return (
    <div
      ref={box}
      data-edited-session={sessionId}
      className="flex scroll-mb-4 flex-col gap-3 rounded-2xl border border-border-primary bg-background-primary p-3 shadow-sm dark:border-border-secondary"
    >
      <textarea
        ref={input}
        value={draft}
        dir={detectTextDirection(draft)}
        placeholder={formatMessage(messages.editPlaceholder)}
        aria-label={formatMessage(messages.editAriaLabel)}
        aria-invalid={isEmpty}
        aria-describedby={problem && problemId}
        onChange={(event) => {
          setDraft(event.target.value)
          setProblem(undefined)
        }}
        onKeyDown={onKeyDown}
        className="field-sizing-content max-h-[200px] min-h-[120px] w-full resize-none bg-transparent [scrollbar-width:thin] px-1 text-base leading-6 outline-none placeholder:text-text-secondary"
      />
      {kept.length > 0 && (
        <div className="px-1">
          <p className="pb-2 text-muted text-xs">{formatMessage(messages.editImagesHeading)}</p>
          <ul className="flex flex-wrap gap-3">
            {images.map(
              ({ data, mimeType }, index) =>
                !removed.includes(index) && (
                  <li key={index} className="relative">
                    <img
                      src={`data:${mimeType};base64,${data}`}
                      alt=""
                      className="size-16 rounded-lg border border-border-primary object-cover"
                    />
                    <button
                      type="button"
                      aria-label={formatMessage(messages.removeImageFromEdit)}
                      onClick={() => setRemoved([...removed, index])}
                      className="absolute -top-2 -right-2 grid size-5 cursor-pointer place-items-center rounded-full bg-background-inverse text-text-inverse shadow-sm"
                    >
                      <X className="size-3" />
                    </button>
                  </li>
                ),
            )}
          </ul>
        </div>
      )}
      {problem && (
        <p
          id={problemId}
          role="alert"
          className={cn('px-1 text-sm', isEmpty && 'text-text-danger')}
        >
          {formatMessage(problem)}
        </p>
      )}
      <div className="flex flex-wrap items-center justify-end gap-x-4 gap-y-3">
        <p className="min-w-52 flex-1 px-1 text-muted text-xs leading-4">
          {formatMessage(messages.editInPlaceDescription, { b: bold })}
        </p>
        <div className="flex flex-wrap gap-2">
          <Button
            variant="ghost"
            size="sm"
            aria-label={formatMessage(messages.cancelAriaLabel)}
            onClick={() => onClose()}
          >
            {formatMessage(messages.cancel)}
          </Button>
          <Button
            variant="outline"
            size="sm"
            aria-label={formatMessage(messages.editInPlaceAriaLabel)}
            title={formatMessage(messages.editInPlaceTitle)}
            onClick={() => save('edit')}
          >
            {formatMessage(messages.editInPlace)}
          </Button>
          <Button
            size="sm"
            aria-label={formatMessage(messages.forkSessionAriaLabel)}
            title={formatMessage(messages.forkSessionTitle)}
            onClick={() => save('fork')}
          >
            {formatMessage(messages.forkSession)}
          </Button>
        </div>
      </div>
    </div>
  )
}
