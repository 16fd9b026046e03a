import { type FormEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { getErrorMessage } from '../../core/errors'
import { renameSession } from '../../core/session/catalogue'
import { getSessionDisplayName, type SessionRecord } from '../../core/session/sessionRecord'
import { Button } from '../../ui/Button'
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { Input } from '../../ui/Input'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { sessionActionsHeaderMessages as messages } from './messages'

const longestName = 200

interface FormProps {
  session: SessionRecord
  onSessionChange: (change: (session: SessionRecord) => SessionRecord) => void
  onClose: () => void
}

export function RenameDialog({ isOpen, ...form }: FormProps & { isOpen: boolean }) {
  const { formatMessage } = useIntl()
  return (
    <Dialog open={isOpen} onOpenChange={form.onClose}>
      <DialogContent aria-describedby={undefined} className="sm:max-w-md">
        <DialogHeader>
          <DialogTitle>{formatMessage(messages.renameTitle)}</DialogTitle>
        </DialogHeader>
        <RenameForm {...form} />
      </DialogContent>
    </Dialog>
  )
}

function RenameForm({ session, onSessionChange, onClose }: FormProps) {
  const { formatMessage } = useIntl()
  /** Until the user writes, the field follows the session, which may get its name only now. */
  const [written, setWritten] = useState<string>()
  const [isSaving, setIsSaving] = useState(false)
  const text = written ?? getSessionDisplayName(session)
  const name = text.trim()

  async function save(event: FormEvent) {
    event.preventDefault()
    if (isSaving || !name) return
    if (name === session.name) {
      onClose()
      return
    }
    const sessionId = session.id
    setIsSaving(true)
    try {
      await renameSession(sessionId, name)
    } catch (error) {
      setIsSaving(false)
      const reason = getErrorMessage(error, 'Unknown error')
      showErrorToast({ msg: formatMessage(messages.renameFailed, { error: reason }) })
      return
    }
    onClose()
    onSessionChange((current) => ({ ...current, name, user_set_name: true }))
    const renamed = { sessionId, newName: name, userInitiated: true }
    dispatchAppEvent(AppEvents.SESSION_RENAMED, renamed)
    showSuccessToast({ msg: formatMessage(messages.renamed) })
  }

  return (
    <form onSubmit={save} className="flex flex-col gap-6">
      <Input
        value={text}
        maxLength={longestName}
        // Not disabled, which would lose the focus.
        readOnly={isSaving}
        placeholder={formatMessage(messages.renamePlaceholder)}
        aria-label={formatMessage(messages.renamePlaceholder)}
        onChange={(event) => setWritten(event.target.value)}
      />
      <DialogFooter>
        <Button variant="outline" onClick={onClose} disabled={isSaving}>
          {formatMessage(messages.cancel)}
        </Button>
        <Button type="submit" disabled={isSaving || !name}>
          {formatMessage(isSaving ? messages.saving : messages.save)}
        </Button>
      </DialogFooter>
    </form>
  )
}
