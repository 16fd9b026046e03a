import { type KeyboardEvent, useEffect, useEffectEvent, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { useIsShown } from '../../../core/hooks/useIsShown'
import { Button } from '../../../ui/Button'
import { isComposingKey } from '../../../ui/isComposingKey'
import { placeCaretAtEnd } from '../../../ui/placeCaretAtEnd'
import { detectTextDirection } from '../../markdown/detectTextDirection'
import { messageQueueMessages as messages } from './messages'

interface Props {
  content: string
  /** Called when the user saves, or without `content` when the user cancels. */
  onEnd: (content?: string) => void
  /** Called when the editor closes before the user has saved or cancelled. */
  onLeave: (content: string) => void
}

export function QueuedMessageEditor({ content, onEnd, onLeave }: Props) {
  const { formatMessage } = useIntl()
  const [text, setText] = useState(content)
  const hasEnded = useRef(false)
  const isShown = useIsShown()

  function end(changed?: string) {
    hasEnded.current = true
    onEnd(changed)
  }
  // Happens when the list is collapsed, another chat or message is opened, or the page reloads.
  const leave = useEffectEvent(() => {
    if (!hasEnded.current) onLeave(text)
  })
  useEffect(() => {
    const leaveWithPage = () => leave()
    window.addEventListener('pagehide', leaveWithPage)
    return () => {
      window.removeEventListener('pagehide', leaveWithPage)
      // In development React runs the effects of a new component twice, which must not end the edit.
      queueMicrotask(() => isShown.current || leave())
    }
  }, [isShown])

  function onKeyDown(event: KeyboardEvent) {
    if (isComposingKey(event)) return
    const isSave = event.key === 'Enter' && !event.shiftKey
    if (!isSave && event.key !== 'Escape') return
    event.preventDefault()
    event.stopPropagation()
    end(isSave ? text : undefined)
  }

  return (
    <div className="flex min-w-0 flex-1 flex-col gap-1.5 py-1.5">
      <textarea
        // biome-ignore lint/a11y/noAutofocus: the user has opened the editor to type in it
        autoFocus
        ref={placeCaretAtEnd}
        value={text}
        dir={detectTextDirection(text)}
        aria-label={content}
        onChange={(event) => setText(event.target.value)}
        onKeyDown={onKeyDown}
        className="field-sizing-content max-h-20 w-full resize-none rounded-md border border-border-primary bg-background-primary px-2 py-1 outline-none focus:border-border-tertiary"
      />
      <div className="flex gap-2">
        <Button size="xs" onClick={() => end(text)}>
          {formatMessage(messages.save)}
        </Button>
        <Button size="xs" variant="ghost" onClick={() => end()}>
          {formatMessage(messages.cancel)}
        </Button>
      </div>
    </div>
  )
}
