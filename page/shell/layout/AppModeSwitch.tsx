import { LoaderCircle } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { usePlatformMode } from '../../core/session/platformMode'
import { ConfirmationModal } from '../../ui/ConfirmationModal'
import { cn } from '../../ui/cn'
import { showErrorToast } from '../../ui/toasts/showToast'
import { appModeMessages as messages } from './messages'
import { type PlatformMode, type Refusal, switchMode } from './switchMode'

const modes = [
  { mode: 'aqo', text: messages.aqo, label: messages.aqoAria, tip: messages.aqoTitle },
  { mode: 'hox', text: messages.hox, label: messages.hoxAria, tip: messages.hoxTitle },
] as const

/** Switches between the Aqo and Hox platforms. The change takes effect after a restart. */
export function AppModeSwitch() {
  const { formatMessage } = useIntl()
  const { mode: current } = usePlatformMode()
  const [target, setTarget] = useState<PlatformMode>()
  const [switched, setSwitched] = useState<PlatformMode>('aqo')
  const [asksForRestart, setAsksForRestart] = useState(false)

  function explain(refusal: Refusal) {
    if (refusal.reason === 'notConfigured') {
      const title = formatMessage(messages.notConfiguredTitle)
      showErrorToast({ title, msg: formatMessage(messages.notConfigured) })
      return
    }
    const { reason, url, detail } = refusal
    const msg =
      reason === 'unauthorized'
        ? formatMessage(messages.probeUnauthorized, { detail })
        : formatMessage(messages.probeFailed, { url, detail })
    showErrorToast({ title: formatMessage(messages.probeFailedTitle), msg })
  }

  async function choose(mode: PlatformMode) {
    if (mode === current || target) return
    setTarget(mode)
    try {
      const refusal = await switchMode(mode)
      if (refusal) {
        explain(refusal)
      } else {
        setSwitched(mode)
        setAsksForRestart(true)
      }
    } catch (error) {
      const detail = getErrorMessage(error)
      showErrorToast({ msg: formatMessage(messages.saveFailed, { detail }) })
    } finally {
      setTarget(undefined)
    }
  }

  return (
    <>
      <fieldset
        aria-label={formatMessage(messages.label)}
        data-testid="app-mode-switch"
        className="flex rounded-lg border border-border-primary bg-background-primary p-0.5"
      >
        {modes.map(({ mode, text, label, tip }) => {
          const pressed = mode === current
          return (
            <button
              key={mode}
              type="button"
              data-testid={`app-mode-${mode}`}
              aria-pressed={pressed}
              aria-label={formatMessage(label)}
              title={formatMessage(tip)}
              disabled={target !== undefined}
              onClick={() => choose(mode)}
              className={cn(
                'flex h-6 cursor-pointer items-center gap-1 rounded-md px-2 font-medium text-text-quiet text-xs transition-colors',
                'hover:text-text-primary disabled:cursor-default',
                pressed && 'bg-background-secondary text-text-primary',
                target && !pressed && target !== mode && 'opacity-50',
              )}
            >
              {target === mode && <LoaderCircle className="size-3 animate-spin" />}
              {formatMessage(text)}
            </button>
          )
        })}
      </fieldset>
      <ConfirmationModal
        isOpen={asksForRestart}
        title={formatMessage(messages.restartTitle)}
        message={formatMessage(switched === 'hox' ? messages.restartHox : messages.restartAqo)}
        confirmLabel={formatMessage(messages.restartNow)}
        cancelLabel={formatMessage(messages.later)}
        onConfirm={() => hostBridge.restartApp()}
        onCancel={() => setAsksForRestart(false)}
      />
    </>
  )
}
