import { type FormEvent, useEffect, useRef, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { Button } from './Button'
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from './Dialog'
import { Input } from './Input'

const maxNameLength = 200

interface Props {
  isOpen: boolean
  /** Current name. The field shows changes of it until the user types. */
  name: string
  texts: Record<'title' | 'placeholder' | 'cancel' | 'save' | 'saving', MessageDescriptor>
  /** Resolves to whether the name was saved. If not, the dialog stays open. */
  onSave: (name: string) => Promise<boolean>
  onClose: () => void
}

/** Dialog that renames something. */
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
  const [typed, setTyped] = useState<string>()
  const text = typed ?? name
  const newName = text.trim()
  // False after unmounting: a late reply to `onSave` must not close a dialog that was opened since.
  const isMounted = useRef(false)
  useEffect(() => {
    isMounted.current = true
    return () => {
      isMounted.current = false
    }
  }, [])

  async function save(event: FormEvent) {
    event.preventDefault()
    if (isSaving || !newName) return
    setIsSaving(true)
    const isDone = await onSave(newName)
    if (!isMounted.current) return
    setIsSaving(false)
    if (isDone) onClose()
  }

  return (
    <form onSubmit={save} className="flex flex-col gap-6">
      <Input
        value={text}
        maxLength={maxNameLength}
        // `readOnly` instead of `disabled` keeps the focus.
        readOnly={isSaving}
        placeholder={formatMessage(texts.placeholder)}
        aria-label={formatMessage(texts.placeholder)}
        onChange={(event) => setTyped(event.target.value)}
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
