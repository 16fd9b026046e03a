import { type FormEvent, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { Button } from './Button'
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from './Dialog'
import { Input } from './Input'

const longestName = 200

interface Props {
  isOpen: boolean
  /** The present name. Until the user writes, the field follows it. */
  name: string
  texts: Record<'title' | 'placeholder' | 'cancel' | 'save' | 'saving', MessageDescriptor>
  /** Tells whether the name is saved. If not, the dialog stays as the user left it. */
  onSave: (name: string) => Promise<boolean>
  onClose: () => void
}

/** Gives something another name. */
export function NameDialog({ isOpen, onClose, ...form }: Props) {
  const { formatMessage } = useIntl()
  const [isSaving, setIsSaving] = useState(false)
  const close = () => !isSaving && onClose()
  return (
    <Dialog open={isOpen} onOpenChange={close}>
      <DialogContent aria-describedby={undefined} className="sm:max-w-md">
        <DialogHeader>
          <DialogTitle>{formatMessage(form.texts.title)}</DialogTitle>
        </DialogHeader>
        <NameForm {...form} isSaving={isSaving} setIsSaving={setIsSaving} onClose={onClose} />
      </DialogContent>
    </Dialog>
  )
}

interface FormProps extends Omit<Props, 'isOpen'> {
  isSaving: boolean
  setIsSaving: (isSaving: boolean) => void
}

function NameForm({ name, texts, onSave, onClose, isSaving, setIsSaving }: FormProps) {
  const { formatMessage } = useIntl()
  const [written, setWritten] = useState<string>()
  const text = written ?? name
  const newName = text.trim()

  async function save(event: FormEvent) {
    event.preventDefault()
    if (isSaving || !newName) return
    setIsSaving(true)
    const isDone = await onSave(newName)
    setIsSaving(false)
    if (isDone) onClose()
  }

  return (
    <form onSubmit={save} className="flex flex-col gap-6">
      <Input
        value={text}
        maxLength={longestName}
        // Not disabled, which would lose the focus.
        readOnly={isSaving}
        placeholder={formatMessage(texts.placeholder)}
        aria-label={formatMessage(texts.placeholder)}
        onChange={(event) => setWritten(event.target.value)}
      />
      <DialogFooter>
        <Button variant="outline" onClick={onClose} disabled={isSaving}>
          {formatMessage(texts.cancel)}
        </Button>
        <Button type="submit" disabled={isSaving || !newName}>
          {formatMessage(isSaving ? texts.saving : texts.save)}
        </Button>
      </DialogFooter>
    </form>
  )
}
