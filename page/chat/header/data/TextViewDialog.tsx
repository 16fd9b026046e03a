/*
 * Shows one text with its path in the tree and a button that copies it. Whether the dialog is open
 * follows from the `text` prop, while the drawn path and value come from a frozen copy, since the
 * prop is already undefined during the closing animation.
 */
import { useIntl } from 'react-intl'
import { useFrozen } from '../../../core/hooks/useFrozen'
import { Button } from '../../../ui/Button'
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '../../../ui/Dialog'
import type { JsonText } from '../json/JsonTreeView'
import { sessionActionsHeaderMessages as messages } from '../messages'
import { copyText } from './copyText'

interface Props {
  text?: JsonText
  /**
   * Must clear `text` in the parent, as the dialog has no open state of its own.
   */
  onClose: () => void
}

/** Shows a long text from the data tree in full. */
export function TextViewDialog({ text, onClose }: Props) {
  const { formatMessage } = useIntl()
  // Keeps the text during the closing animation.
  const shown = useFrozen(text, text === undefined)
  // Reads the live prop, because the frozen text is still set when the dialog has to close.
  return (
    <Dialog open={text !== undefined} onOpenChange={onClose}>
      <DialogContent aria-describedby={undefined} className="sm:max-w-2xl">
        <DialogHeader>
          <DialogTitle>{formatMessage(messages.fullTextTitle)}</DialogTitle>
          <p title={shown?.path} className="truncate pt-1 font-mono text-text-secondary text-xs">
            {shown?.path}
          </p>
        </DialogHeader>
        <pre className="thin-scrollbar wrap-anywhere max-h-[55vh] overflow-auto whitespace-pre-wrap rounded-md border border-border-primary p-3 font-mono text-xs leading-5">
          {shown?.value}
        </pre>
        <DialogFooter>
          <Button variant="outline" onClick={onClose}>
            {formatMessage(messages.close)}
          </Button>
          <Button
            onClick={() => shown && copyText(shown.value, formatMessage(messages.copiedText))}
          >
            {formatMessage(messages.copyText)}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
