import {
  type ChangeEvent,
  type CompositionEvent,
  type KeyboardEvent,
  memo,
  type RefObject,
  useLayoutEffect,
  useRef,
} from 'react'
import { useIntl } from 'react-intl'
import { useClickToFocus } from '../../../core/hooks/useClickToFocus'
import { useMeantEnter } from '../../../core/hooks/useMeantEnter'
import { controlKeyName } from '../../../ui/controlKey'
import { isComposingKey } from '../../../ui/isComposingKey'
import { placeCaretAtEnd } from '../../../ui/placeCaretAtEnd'
import { detectTextDirection } from '../../markdown/detectTextDirection'
import { usePaste } from '../attachments/usePaste'
import { isSuggested, setDraft, useDraft } from '../drafts'
import type { usePromptHistory } from '../history/usePromptHistory'
import { useMentions } from '../mentions/useMentions'
import { chatInputMessages } from '../messages'
import { collapseDoubledText } from './doubledText'
import type { TextBoxControls } from './textBoxControls'

interface Props {
  chat: string
  inputRef: RefObject<HTMLTextAreaElement | null>
  controls: TextBoxControls
  history: ReturnType<typeof usePromptHistory>
  isReadOnly: boolean
  isVisible: boolean
  sessionId: string | null
  workingDir?: string
}

/** Text box for the message. Memoized, and typing re-renders nothing else in the composer. */
export const TextBox = memo(function TextBox(props: Props) {
  const { chat, inputRef, controls, history, isReadOnly, isVisible, sessionId, workingDir } = props
  const { formatMessage } = useIntl()
  const text = useDraft(chat)
  const mentions = useMentions({ text, inputRef, insert: controls.insert, sessionId, workingDir })
  const onPaste = usePaste(chat, controls)
  const prefix = hostBridge.platform === 'darwin' ? '⌘' : `${controlKeyName()}+`
  const hint = formatMessage(chatInputMessages.navigationShortcut, { prefix })

  const typed = useRef<string>(undefined)
  useLayoutEffect(() => {
    const { current: box } = inputRef
    if (!box || text === typed.current) return
    // After a change that wasn't typed, such as a restored draft, moves the caret to the end.
    placeCaretAtEnd(box)
    // Text from a link or an app shows its beginning: a harmless end could hide the rest.
    box.scrollTop = isSuggested(chat) ? 0 : box.scrollHeight
  }, [chat, inputRef, text])

  function onChange({ target }: ChangeEvent<HTMLTextAreaElement>) {
    typed.current = target.value
    setDraft(chat, target.value)
    mentions.onType(target)
  }

  const isMeantToSend = useMeantEnter(inputRef)
  useClickToFocus(inputRef, isVisible)

  const textBeforeComposition = useRef('')
  function onCompositionEnd({ data }: CompositionEvent) {
    const written = controls.getText()
    // When the text was there before, the user has repeated it on purpose.
    if (written === data + data && !textBeforeComposition.current.includes(data))
      controls.setText(collapseDoubledText(written))
  }

  function onKeyDown(event: KeyboardEvent) {
    if (isComposingKey(event) || mentions.handleKey(event) || history.handleKey(event)) return
    if (event.key !== 'Enter' || event.shiftKey) return
    event.preventDefault()
    // Not `controls.insert`, which leaves the caret before a last line break.
    if (event.altKey) document.execCommand('insertLineBreak')
    else if (isMeantToSend(event)) controls.send()
  }

  return (
    <div className="relative flex min-h-10.5 flex-col pt-2 pr-1">
      {mentions.popover}
      <textarea
        ref={inputRef}
        data-testid="chat-input"
        // Each open chat has a text box, but only the visible one may have the id.
        id={isVisible ? 'dynamic-textarea' : undefined}
        rows={1}
        value={text}
        // With a `dir` attribute instead, the browser would lay out the whole text again.
        style={{ direction: detectTextDirection(text) }}
        readOnly={isReadOnly}
        placeholder={isReadOnly ? '' : hint}
        aria-label={formatMessage(chatInputMessages.typeMessage)}
        onChange={onChange}
        onCompositionStart={() => {
          textBeforeComposition.current = controls.getText()
        }}
        // Corrects doubled text only now: a change during the composition would cancel it.
        onCompositionEnd={onCompositionEnd}
        onKeyDown={onKeyDown}
        onPaste={isReadOnly ? undefined : onPaste}
        className="thin-scrollbar field-sizing-content block max-h-60 min-h-[34px] w-full resize-none px-4 py-1 leading-6 outline-none placeholder:text-text-secondary"
        {...mentions.inputProps}
      />
    </div>
  )
})
