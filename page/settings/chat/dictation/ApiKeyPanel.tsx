import { type FormEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import type { DictationProviderInfo } from '../../../../protocol/records/dictation'
import { useConfig } from '../../../core/config/ConfigProvider'
import { Button } from '../../../ui/Button'
import { ConfirmationModal } from '../../../ui/ConfirmationModal'
import { Input } from '../../../ui/Input'
import { RemoveButton } from '../../../ui/RemoveButton'
import { SettingRow } from '../../SettingRow'
import { useSave } from '../../useSave'
import { dictationSettingsMessages as messages } from './messages'

interface Props {
  info: DictationProviderInfo
  onChange: () => Promise<void>
}

/** The API key of a service that is used for dictation only. */
export function ApiKeyPanel({ info: { configured, configKey }, onChange }: Props) {
  const { formatMessage } = useIntl()
  const { upsert, remove } = useConfig()
  const save = useSave()
  const [typed, setTyped] = useState('')
  const [isEditing, setIsEditing] = useState(false)
  const [isRemoving, setIsRemoving] = useState(false)
  const name = formatMessage(messages.apiKey)

  function close() {
    setTyped('')
    setIsEditing(false)
    setIsRemoving(false)
  }
  async function change(write: (key: string) => Promise<unknown>) {
    if (!configKey || !(await save(name, () => write(configKey)))) return
    close()
    await onChange()
  }
  function submit(event: FormEvent) {
    event.preventDefault()
    const key = typed.trim()
    if (key) void change((name) => upsert(name, key, true))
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
            <Button variant="outline" size="sm" onClick={() => setIsEditing(true)}>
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
        <form onSubmit={submit} className="flex gap-2">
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
        onConfirm={() => change((key) => remove(key, true))}
        onCancel={() => setIsRemoving(false)}
      />
    </div>
  )
}
