import { type FormEvent, useEffect, useRef, useState } from 'react'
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
  return (
    <Dialog open={isOpen} onOpenChange={onClose}>
      <DialogContent aria-describedby={undefined} className="sm:max-w-md">
        <DialogHeader>
          <DialogTitle>{formatMessage(form.texts.title)}</DialogTitle>
        </DialogHeader>
        <NameForm {...form} onClose={onClose} />
      </DialogContent>
    </Dialog>
  )
}

function NameForm({ name, texts, onSave, onClose }: Omit<Props, 'isOpen'>) {
  const { formatMessage } = useIntl()
  const [isSaving, setIsSaving] = useState(false)
  const [written, setWritten] = useState<string>()
  const text = written ?? name
  const newName = text.trim()
  // Closed before the name was saved, the dialog may be there again for another one by then.
  const isThere = useRef(false)
  useEffect(() => {
    isThere.current = true
    return () => {
      isThere.current = false
    }
  }, [])

  async function save(event: FormEvent) {
    event.preventDefault()
    if (isSaving || !newName) return
    setIsSaving(true)
    const isDone = await onSave(newName)
    if (!isThere.current) return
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
