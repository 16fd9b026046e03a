import type { KeyboardEvent } from 'react'
import { useIntl } from 'react-intl'
import { getTextSize, textFont, textLineHeight, textOutlines } from './drawAnnotation'
import { type Drawing, finishEntry } from './drawing'
import { annotateMessages as messages } from './messages'

interface Props {
  entry: NonNullable<Drawing['entry']>
  color: string
  pictureWidth: number
  /** How much smaller the picture is shown than it is. */
  scale: number
  change: (change: (drawing: Drawing) => Drawing) => void
}

/** A text that is being written on the picture, where it will stand and as it will look. */
export function TextEntry({ entry, color, pictureWidth, scale, change }: Props) {
  const { formatMessage } = useIntl()
  const finish = () => change(finishEntry)

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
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
        // A page leaves room above a line that a drawing doesn't: the letters stay where they are.
        marginTop: '-0.17em',
        color,
        font: `600 ${getTextSize(pictureWidth) / scale}px/${textLineHeight} ${textFont}`,
        textShadow: textOutlines[color] && `0 0 2px ${textOutlines[color]}`,
      }}
    />
  )
}
