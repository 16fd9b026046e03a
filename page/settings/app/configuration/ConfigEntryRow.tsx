/*
 * Shows one configuration value as a small form with its own save button. The unsaved text belongs
 * to the parent: typing reports it through `onEdit` and it comes back as `edited`, so the row
 * itself holds only the flag for a running save. Submitting converts the text with `valueOfText`,
 * writes it through `save`, and discards the unsaved text once that succeeded.
 */
import { Save } from 'lucide-react'
import { type FormEvent, useId, useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { configKeyLabel } from '../../../providers/setup/configKeys'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { Input } from '../../../ui/Input'
import { showSuccessToast } from '../../../ui/toasts/showToast'
import { saveMessages } from '../../messages'
import { useSave } from '../../useSave'
import { textOfValue, valueOfText } from './editableEntries'
import { configSettingsMessages as messages } from './messages'

interface Props {
  configKey: string
  /**
   * Its type decides how typed text is read: for a stored number " 7 " becomes 7, for a stored
   * boolean "TRUE" becomes true, and text that doesn't fit stays a string.
   */
  stored: unknown
  /** Unsaved text; undefined while the field shows the stored value. */
  edited?: string
  /** Undefined discards the unsaved text. */
  onEdit: (key: string, text: string | undefined) => void
}

export function ConfigEntryRow({ configKey, stored, edited, onEdit }: Props) {
  const { formatMessage } = useIntl()
  const { upsert } = useConfig()
  const save = useSave()
  const id = useId()
  const [isSaving, setIsSaving] = useState(false)
  // An empty string counts as modified too, so a field can be cleared; only undefined means
  // untouched.
  const isModified = edited !== undefined
  const name = configKeyLabel(configKey)
  const saveText = formatMessage(saveMessages.save)
  const isStillTyped = useStableCallback((text: string) => text === edited)

  async function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault()
    // Keeps a second submit from starting another write while one is running, and lets TypeScript
    // treat `edited` as a string below.
    if (!isModified || isSaving) return
    setIsSaving(true)
    const isSaved = await save(name, () => upsert(configKey, valueOfText(edited, stored)))
    setIsSaving(false)
    // A failed save keeps the unsaved text in the field and shows no success toast.
    if (!isSaved) return
    // Typing can go on while the save runs. Only the text that was stored is dropped; newer text
    // stays as unsaved.
    if (isStillTyped(edited)) onEdit(configKey, undefined)
    showSuccessToast({
      title: formatMessage(messages.configUpdated),
      msg: formatMessage(messages.configUpdatedMsg, { name }),
    })
  }

  return (
    <form
      onSubmit={submit}
      className="grid grid-cols-[minmax(0,1fr)_auto] items-center gap-x-2 gap-y-1"
    >
      <label id={`${id}-name`} htmlFor={id} title={configKey} className="col-span-full text-sm">
        {name}
      </label>
      <Input
        id={id}
        value={edited ?? textOfValue(stored)}
        onChange={({ target }) => onEdit(configKey, target.value)}
        placeholder={formatMessage(messages.enterValue, { name })}
        spellCheck={false}
        className={cn(isModified && 'border-border-info')}
      />
      <Button
        type="submit"
        variant="ghost"
        disabled={!isModified || isSaving}
        id={`${id}-save`}
        aria-labelledby={`${id}-save ${id}-name`}
      >
        {isSaving ? formatMessage(messages.saving) : <Save aria-label={saveText} />}
      </Button>
    </form>
  )
}
