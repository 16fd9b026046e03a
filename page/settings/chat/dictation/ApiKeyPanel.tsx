/*
 * Lets the user enter, replace or remove one API key in the configuration. The panel switches
 * between a row of buttons and a small form, and asks for confirmation before a removal. Saving
 * and removing take the same path: write, close whatever is open, then tell the parent, which has
 * to supply the new configured state. The stored key is never shown here; the field starts out
 * empty each time.
 */
import { type FormEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { Button } from '../../../ui/Button'
import { ConfirmationModal } from '../../../ui/ConfirmationModal'
import { Input } from '../../../ui/Input'
import { RemoveButton } from '../../../ui/RemoveButton'
import { SettingRow } from '../../SettingRow'
import { useFocusAfterEditing } from '../../useFocusAfterEditing'
import { useSave } from '../../useSave'
import { dictationSettingsMessages as messages } from './messages'

interface Props {
  /** Configuration key under which the API key is stored. */
  configKey: string
  /** Whether an API key is stored. */
  configured: boolean
  /**
   * Called after a successful write or removal, so that the parent can reload what it passes as
   * configured.
   */
  onChange: () => Promise<void>
}

/** Adds, changes or removes the API key of a service that is used only for dictation. */
export function ApiKeyPanel({ configKey, configured, onChange }: Props) {
  const { formatMessage } = useIntl()
  const { upsert, remove } = useConfig()
  const save = useSave()
  const [typed, setTyped] = useState('')
  const [isEditing, setIsEditing] = useState(false)
  const [isRemoving, setIsRemoving] = useState(false)
  const name = formatMessage(messages.apiKey)
  // The edit button is unmounted while the form is open, so the focus needs a way back to it
  // afterwards.
  const editButton = useFocusAfterEditing(isEditing)

  // Resets both the form and the confirmation, which lets saving, removing, cancelling and Escape
  // share it. Clearing the text keeps an abandoned key from reappearing at the next edit.
  function close() {
    setTyped('')
    setIsEditing(false)
    setIsRemoving(false)
  }
  // Runs either kind of write. If saving reports failure, it returns early: the form or dialog
  // stays open and a typed key is kept for another try.
  async function change(write: () => Promise<unknown>) {
    if (!(await save(name, write))) return
    close()
    await onChange()
  }
  // Without preventDefault the browser would submit the form itself and reload the page.
  function submit(event: FormEvent) {
    event.preventDefault()
    // Spaces around a pasted key are dropped: "sesame " is stored as "sesame". Input of spaces
    // only becomes empty, and then nothing is written and the form stays open.
    const key = typed.trim()
    if (key) void change(() => upsert(configKey, key, true))
  }

  return (
    <div className="flex flex-col gap-3 rounded-lg border border-border-primary p-3">
      <SettingRow
        title={name}
        description={
          <>
            {formatMessage(messages.requiredForTranscription)}{' '}
            {configured && (
              <span className="text-text-success">{formatMessage(messages.configured)}</span>
            )}
          </>
        }
      >
        {!isEditing && (
          <div className="flex gap-2">
            <Button ref={editButton} variant="outline" size="sm" onClick={() => setIsEditing(true)}>
              {formatMessage(configured ? messages.updateApiKey : messages.addApiKey)}
            </Button>
            {configured && (
              <RemoveButton size="sm" onClick={() => setIsRemoving(true)}>
                {formatMessage(messages.removeApiKey)}
              </RemoveButton>
            )}
          </div>
        )}
      </SettingRow>
      {isEditing && (
        <form
          onSubmit={submit}
          onKeyDown={(event) => {
            // Escape anywhere in the form cancels the edit; other keys keep their usual effect.
            if (event.key !== 'Escape') return
            event.preventDefault()
            close()
          }}
          className="flex gap-2"
        >
          <Input
            type="password"
            autoFocus
            autoComplete="new-password"
            aria-label={name}
            placeholder={formatMessage(messages.enterApiKey)}
            value={typed}
            onChange={({ target }) => setTyped(target.value)}
          />
          <Button type="submit">{formatMessage(messages.save)}</Button>
          <Button variant="outline" onClick={close}>
            {formatMessage(messages.cancel)}
          </Button>
        </form>
      )}
      <ConfirmationModal
        isOpen={isRemoving}
        title={formatMessage(messages.removeApiKey)}
        message={formatMessage(messages.requiredForTranscription)}
        confirmVariant="destructive"
        onConfirm={() => change(() => remove(configKey, true))}
        onCancel={() => setIsRemoving(false)}
      />
    </div>
  )
}
