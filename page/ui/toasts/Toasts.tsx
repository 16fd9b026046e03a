import type { CSSProperties } from 'react'
import { useIntl } from 'react-intl'
import { ToastContainer, toast } from 'react-toastify'
import { type AskAgent, AskAgentContext } from './askAgent'
import { appShellMessages } from './messages'
import { toastTimes } from './toastTimes'

/** Toasts have inverse colours: bright icons would vanish on the light toasts of the dark themes. */
const readable = (color: string) =>
  `color-mix(in srgb, var(${color}) 50%, var(--color-text-inverse))`

const look = {
  '--toastify-toast-width': '450px',
  // Keeps toasts below the controls at the top of the window.
  '--toastify-toast-top': '3.25rem',
  '--toastify-toast-min-height': '4rem',
  '--toastify-toast-padding': '0.75rem 1rem',
  '--toastify-toast-bd-radius': '0.75rem',
  '--toastify-toast-shadow': 'var(--shadow-lg)',
  '--toastify-color-light': 'var(--color-background-inverse)',
  '--toastify-text-color-light': 'var(--color-text-inverse)',
  '--toastify-icon-color-success': readable('--color-background-success'),
  '--toastify-icon-color-error': readable('--color-background-danger'),
  // The gaps between the toasts let clicks through.
  pointerEvents: 'none',
} as CSSProperties

/**
 * Container for the window's toasts, mounted once. With `askAgent`, errors have a button that asks
 * the agent for help.
 */
export function Toasts({ askAgent }: { askAgent?: AskAgent }) {
  const { formatMessage } = useIntl()
  return (
    <AskAgentContext value={askAgent}>
      {/* Pauses the toasts' timers while one has the keyboard focus, as the library does on hover. Not
          after a click: it mostly closes the toast, whose removal fires no blur event. */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only watches the toasts */}
      <div
        className="contents"
        onFocus={({ target }) => target.matches(':focus-visible') && toast.pause()}
        onBlur={() => toast.play()}
      >
        <ToastContainer
          aria-label={formatMessage(appShellMessages.toastNotifications)}
          position="top-right"
          autoClose={toastTimes.success}
          closeOnClick
          pauseOnHover
          style={look}
          // Also while a dialog is open, which disables pointer events for everything else.
          toastStyle={{ fontFamily: 'inherit', cursor: 'pointer', pointerEvents: 'auto' }}
        />
      </div>
    </AskAgentContext>
  )
}
