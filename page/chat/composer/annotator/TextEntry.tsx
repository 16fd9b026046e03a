import type { KeyboardEvent } from 'react'
import { useIntl } from 'react-intl'
import { isComposingKey } from '../../../ui/isComposingKey'
import { getTextSize, textFont, textLineHeight, textOutlines } from './drawAnnotation'
import { type Drawing, finishEntry } from './drawing'
import { annotateMessages as messages } from './messages'

interface Props {
  entry: NonNullable<Drawing['entry']>
  color: string
  pictureWidth: number
  /** Picture pixels per CSS pixel. */
  scale: number
  change: (change: (drawing: Drawing) => Drawing) => void
}

/** Text field on the picture, in the place and style of the finished text. */
export function TextEntry({ entry, color, pictureWidth, scale, change }: Props) {
  const { formatMessage } = useIntl()
  const finish = () => change(finishEntry)

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.shiftKey || isComposingKey(event)) return
    event.preventDefault()
    finish()
  }

  return (
    <textarea
      // biome-ignore lint/a11y/noAutofocus: the user has just pointed to where the text goes
      autoFocus
      rows={1}
      value={entry.text}
      placeholder={formatMessage(messages.textPlaceholder)}
      aria-label={formatMessage(messages.text)}
      onChange={({ target: { value } }) =>
        change((now) => ({ ...now, entry: now.entry && { ...now.entry, text: value } }))
      }
      onKeyDown={onKeyDown}
      onBlur={finish}
      className="field-sizing-content absolute resize-none overflow-hidden whitespace-pre font-semibold outline-1 outline-current outline-dashed outline-offset-4 placeholder:text-current placeholder:opacity-60"
      style={{
        left: entry.at.x / scale,
        top: entry.at.y / scale,
        // CSS adds space above a line, the canvas doesn't: without this the finished text would
        // jump.
        marginTop: '-0.17em',
        color,
        font: `600 ${getTextSize(pictureWidth) / scale}px/${textLineHeight} ${textFont}`,
        textShadow: textOutlines[color] && `0 0 2px ${textOutlines[color]}`,
      }}
    />
  )
}
