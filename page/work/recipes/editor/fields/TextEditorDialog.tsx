/*
 * Shows a dialog with one large text area in which a copy of a form's text is edited, so the form
 * changes only on a successful save. TextEditorDialog mounts OpenEditor only while it is open,
 * which gives each opening fresh state. Typing and the inserted example both end in write, and
 * save passes the text through findFault before it reaches onChange. Cancel closes at once,
 * whereas a close request from the dialog itself goes through leave from the unsaved question.
 */
import { type ReactNode, useRef, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { Button } from '../../../../ui/Button'
import { cn } from '../../../../ui/cn'
import {
  Dialog,
  DialogContent,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  focusFirstField,
} from '../../../../ui/Dialog'
import { ScrollingFields } from '../../../../ui/ScrollingFields'
import { TextAreaField } from '../../../../ui/TextField'
import { useUnsavedQuestion } from '../../../../ui/useUnsavedQuestion'

export interface TextEditorProps {
  isOpen: boolean
  onClose: () => void
  value: string
  /** Called with the text when the user saves. */
  onChange: (text: string) => void
}

interface Props extends TextEditorProps {
  texts: Record<'title' | 'label' | 'insertExample' | 'cancel' | 'save', MessageDescriptor>
  description: ReactNode
  placeholder: string
  example: string
  /** Returns why the text can't be saved, or undefined when it can. */
  findFault?: (text: string) => string | undefined
  fieldClass: string
}

/** Dialog for editing a long text of a form. Starts with the form's current text each time. */
export const TextEditorDialog = (props: Props) => props.isOpen && <OpenEditor {...props} />

function OpenEditor({
  onClose,
  value,
  onChange,
  texts,
  description,
  placeholder,
  example,
  findFault,
  fieldClass,
}: Props) {
  const { formatMessage } = useIntl()
  // Reads value only on mount. A later change of value doesn't replace what the user has typed.
  const [text, setText] = useState(value)
  const [fault, setFault] = useState<string>()
  // Compares with the form's text rather than tracking edits, so typing the original text back
  // counts as unchanged.
  const { leave, question } = useUnsavedQuestion(() => text !== value, onClose)
  const field = useRef<HTMLTextAreaElement>(null)

  // Clears the fault as well, because it described the text before this change.
  function write(text: string) {
    setText(text)
    setFault(undefined)
  }
  // The command acts on the focused element's selection, so focus and select must come first. It
  // fires an input event, through which the new text reaches write and the state.
  function insertExample() {
    field.current?.focus()
    field.current?.select()
    // `execCommand` is deprecated, but the only way to replace the text so that the user can undo it.
    document.execCommand('insertText', false, example)
  }
  // A fault keeps the dialog open with the text intact. Without findFault, any text is accepted.
  function save() {
    const found = findFault?.(text)
    setFault(found)
    if (found) return
    onChange(text)
    onClose()
  }

  return (
    <Dialog open onOpenChange={(open) => !open && leave()}>
      <DialogContent
        aria-describedby={undefined}
        onOpenAutoFocus={focusFirstField}
        className="flex max-h-[94dvh] flex-col sm:max-w-4xl"
      >
        <DialogHeader>
          <DialogTitle>{formatMessage(texts.title)}</DialogTitle>
        </DialogHeader>
        <ScrollingFields>
          <TextAreaField
            ref={field}
            label={
              <>
                {formatMessage(texts.label)}{' '}
                <span className="block text-text-quiet text-xs">{description}</span>
              </>
            }
            action={
              <Button variant="outline" size="xs" onClick={insertExample}>
                {formatMessage(texts.insertExample)}
              </Button>
            }
            placeholder={placeholder}
            fault={fault}
            spellCheck={false}
            value={text}
            onChange={write}
            className={cn('font-mono', fieldClass)}
          />
        </ScrollingFields>
        <DialogFooter>
          <Button variant="outline" onClick={onClose}>
            {formatMessage(texts.cancel)}
          </Button>
          <Button onClick={save}>{formatMessage(texts.save)}</Button>
        </DialogFooter>
      </DialogContent>
      {question}
    </Dialog>
  )
}
