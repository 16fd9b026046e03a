import { type RefObject, useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { copySelected, getDrawnText } from '../../messages/content/copiedContent'
import { baseChatMessages as messages } from '../messages'

const spaceBelow = 8
/** Room for the button below the chat's title, for a selection that begins further up. */
const highestTop = 88

interface Place {
  left: number
  top: number
}

/** Position of the selected text. Undefined if nothing is selected in the container. */
function findSelection(container: HTMLElement | null): Place | undefined {
  const selection = document.getSelection()
  if (!selection || selection.isCollapsed || !selection.toString().trim()) return undefined
  if (!container?.contains(selection.anchorNode)) return undefined
  const { left, width, top } = selection.getRangeAt(0).getBoundingClientRect()
  return { left: left + width / 2, top: Math.max(top - spaceBelow, highestTop) }
}

interface Props {
  containerRef: RefObject<HTMLElement | null>
  onQuote: (text: string) => void
}

/** Button at selected text in the conversation, which quotes it in the composer. */
export function QuoteBubble({ containerRef, onQuote }: Props) {
  const { formatMessage } = useIntl()
  const [place, setPlace] = useState<Place>()

  useEffect(() => {
    const follow = () => setPlace(findSelection(containerRef.current))
    const hide = () => setPlace(undefined)
    // A click into selected text clears the selection only after `mouseup`.
    const hideWithSelection = () => document.getSelection()?.isCollapsed && hide()
    document.addEventListener('mouseup', follow)
    document.addEventListener('selectionchange', hideWithSelection)
    document.addEventListener('scroll', hide, { capture: true, passive: true })
    return () => {
      document.removeEventListener('mouseup', follow)
      document.removeEventListener('selectionchange', hideWithSelection)
      document.removeEventListener('scroll', hide, { capture: true })
    }
  }, [containerRef])

  function quote() {
    const selected = containerRef.current && copySelected(containerRef.current)
    const text = selected && getDrawnText(selected, { isPart: true }).trim()
    if (text) onQuote(text)
    document.getSelection()?.removeAllRanges()
    setPlace(undefined)
  }

  if (!place) return null
  return (
    <Button
      size="xs"
      style={place}
      // Keeps the selection, which pressing a button would clear.
      onMouseDown={(event) => event.preventDefault()}
      onClick={quote}
      className="fixed z-20 -translate-x-1/2 -translate-y-full select-none shadow-md"
    >
      {formatMessage(messages.addToMessage)}
    </Button>
  )
}
