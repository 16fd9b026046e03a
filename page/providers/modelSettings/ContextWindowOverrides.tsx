/*
 * Shows a form that sets the context window size of one model, and the list of all overrides with
 * a button to remove each. Saving and removing both go through `change`, which reports failures as
 * a toast and tells its caller whether to go on. The fields start from the current model and its
 * override until the user types. Mistakes in the input and the note about a save share one status
 * line below the form.
 */
import { X } from 'lucide-react'
import { type FormEvent, useId, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { Input } from '../../ui/Input'
import { keyValueMessages } from '../../ui/keyValues/messages'
import { showErrorToast } from '../../ui/toasts/showToast'
import { useModelAndProvider } from '../currentModel/ModelAndProviderProvider'
import { isOverrideKey, toWindowSize } from './contextOverrides'
import { contextWindowOverridesMessages as messages } from './messages'
import { useContextOverrides } from './useContextOverrides'

/**
 * Each value is also the key of its message, so a new status needs a message of the same name.
 */
type Status = 'invalidKey' | 'invalidLimit' | 'saved'

/** Lets users correct the context window size of single models. */
export function ContextWindowOverrides() {
  const intl = useIntl()
  const { formatMessage } = intl
  const { currentModel, currentProvider } = useModelAndProvider()
  // Empty unless both parts are known, as half a key would name no model.
  const currentKey = currentProvider && currentModel ? `${currentProvider}/${currentModel}` : ''
  const { overrides, changeOverride } = useContextOverrides(currentKey)
  const [status, setStatus] = useState<Status>()
  const statusId = useId()

  // Empty until the user types; the fields then show the current model.
  const [typed, setTyped] = useState<{ key?: string; limit?: string }>({})
  // Remembers for which model the input was typed. When the model changes, the input is reset
  // during rendering, so React renders again at once and the old input does not appear beside the
  // new model. Without the condition this would loop.
  const [shownKey, setShownKey] = useState(currentKey)
  if (shownKey !== currentKey) {
    setShownKey(currentKey)
    setTyped({})
  }
  // Uses `??` because a cleared field holds an empty text, which must stay. With `||` the current
  // model would reappear as soon as the user deleted the last letter.
  const key = typed.key ?? currentKey
  // The fallback belongs to the current model, not to the typed key: typing another key does not
  // load the size stored for that one.
  const limit = typed.limit ?? overrides[currentKey]?.toString() ?? ''

  // Without a size the override is removed. The result is false after a failure, which has been
  // shown to the user by then, so callers just stop.
  async function change(key: string, size?: number): Promise<boolean> {
    // Takes back the note about an earlier save, but leaves a complaint about the input, which
    // removing an entry from the list does not settle.
    setStatus((shown) => (shown === 'saved' ? undefined : shown))
    try {
      await changeOverride(key, size)
      return true
    } catch (error) {
      console.error('Failed to change model context overrides:', error)
      showErrorToast({ title: formatMessage(messages.title), msg: getErrorMessage(error) })
      return false
    }
  }

  async function save(event: FormEvent) {
    // Keeps the browser from submitting the form itself, which would load the page anew.
    event.preventDefault()
    const wantedKey = key.trim()
    const size = toWindowSize(limit)
    // The key is checked first, so if both fields are wrong the message is about the key.
    if (!isOverrideKey(wantedKey)) return setStatus('invalidKey')
    // An unusable size is falsy and ends here; passed on as undefined it would remove the override
    // instead.
    if (!size) return setStatus('invalidLimit')
    setStatus(undefined)
    if (!(await change(wantedKey, size))) return
    // Shows what was stored: "1e6" turns into "1000000", and spaces around the key disappear.
    setTyped({ key: wantedKey, limit: String(size) })
    setStatus('saved')
  }

  async function remove(removed: string) {
    // If the form shows the removed key, its size is emptied, as it would otherwise still look
    // set. Input for another key stays untouched.
    if ((await change(removed)) && removed === key.trim()) setTyped({ ...typed, limit: '' })
  }

  // Both fields refer to the same status line, while `aria-invalid` tells which one is wrong. The
  // line keeps its height when empty, so the list does not jump. Sorting works on the fresh array
  // from `Object.entries` and leaves `overrides` as it is.
  return (
    <div data-testid="context-window-overrides" className="flex flex-col gap-3 text-sm">
      <form onSubmit={save} className="flex flex-wrap items-start gap-2">
        <div className="min-w-52 flex-2">
          <Input
            value={key}
            onChange={(event) => setTyped({ ...typed, key: event.target.value })}
            aria-label={formatMessage(messages.keyLabel)}
            aria-invalid={status === 'invalidKey'}
            aria-describedby={statusId}
            placeholder={formatMessage(messages.keyPlaceholder)}
            spellCheck={false}
          />
          <p className="mt-1 min-h-4 text-text-quiet text-xs [overflow-wrap:anywhere]">
            {currentKey && formatMessage(messages.currentKey, { key: currentKey })}
          </p>
        </div>
        <Input
          className="min-w-32 flex-1"
          value={limit}
          onChange={(event) => setTyped({ ...typed, limit: event.target.value })}
          aria-label={formatMessage(messages.limitLabel)}
          aria-invalid={status === 'invalidLimit'}
          aria-describedby={statusId}
          placeholder={formatMessage(messages.limitPlaceholder)}
          inputMode="numeric"
        />
        <Button type="submit">{formatMessage(messages.save)}</Button>
      </form>
      <p
        id={statusId}
        role="status"
        data-testid="context-window-status"
        className={cn('-mt-2 min-h-5', status === 'saved' ? 'text-text-quiet' : 'text-text-danger')}
      >
        {status && formatMessage(messages[status])}
      </p>
      <h3 className="font-medium">{formatMessage(messages.listTitle)}</h3>
      {Object.keys(overrides).length === 0 && (
        <p className="text-text-quiet">{formatMessage(messages.empty)}</p>
      )}
      <ul className="flex flex-col gap-1 empty:hidden">
        {Object.entries(overrides)
          .sort(([one], [other]) => one.localeCompare(other))
          .map(([key, size]) => (
            <li key={key} className="flex items-center gap-3">
              <span title={key} className="min-w-0 flex-1 truncate font-mono text-xs">
                {key}
              </span>
              <span>{intl.formatNumber(size)}</span>
              <Button
                variant="ghost"
                size="sm"
                shape="round"
                aria-label={formatMessage(keyValueMessages.remove, { key })}
                onClick={() => remove(key)}
              >
                <X />
              </Button>
            </li>
          ))}
      </ul>
    </div>
  )
}
