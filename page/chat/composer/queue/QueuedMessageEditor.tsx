import { type KeyboardEvent, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { detectTextDirection } from '../../markdown/detectTextDirection'
import { messageQueueMessages as messages } from './messages'

interface Props {
  content: string
  /** Without a text the message stays as it was. */
  onEnd: (content?: string) => void
}

export function QueuedMessageEditor({ content, onEnd }: Props) {
  const { formatMessage } = useIntl()
  const [text, setText] = useState(content)
  const hasEnded = useRef(false)

  function end(changed?: string) {
    hasEnded.current = true
    onEnd(changed)
  }
  // It also goes away when the list is closed or the chat is left, neither of which takes back what
  // was typed.
  const keep = useEffectEvent(() => {
    if (!hasEnded.current) onEnd(text.trim() ? text : undefined)
  })
  useLayoutEffect(() => () => keep(), [])

  function onKeyDown(event: KeyboardEvent) {
    if (event.nativeEvent.isComposing) return
    const isSave = event.key === 'Enter' && !event.shiftKey
    if (!isSave && event.key !== 'Escape') return
    event.preventDefault()
    event.stopPropagation()
    end(isSave ? text : undefined)
  }

  return (
    <div className="flex min-w-0 flex-1 flex-col gap-1.5 py-1.5">
      <textarea
        // biome-ignore lint/a11y/noAutofocus: the click that opened it asked for it
        autoFocus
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
