import type { CSSProperties } from 'react'
import { useIntl } from 'react-intl'
import { ToastContainer, toast } from 'react-toastify'
import { type AskAgent, AskAgentContext } from './askAgent'
import { appShellMessages } from './messages'

const look = {
  '--toastify-toast-width': '450px',
  // Below the controls that windows have at their top.
  '--toastify-toast-top': '3.25rem',
  '--toastify-toast-min-height': '4rem',
  '--toastify-toast-padding': '0.75rem 1rem',
  '--toastify-toast-bd-radius': '0.75rem',
  '--toastify-toast-shadow': 'var(--shadow-lg)',
  '--toastify-color-light': 'var(--color-background-inverse)',
  '--toastify-text-color-light': 'var(--color-text-inverse)',
  '--toastify-icon-color-success': 'var(--color-background-success)',
  '--toastify-icon-color-error': 'var(--color-background-danger)',
} as CSSProperties

/** Where the window's toasts appear; mounted once. Some of them offer to ask the agent for help. */
export function Toasts({ askAgent }: { askAgent?: AskAgent }) {
  const { formatMessage } = useIntl()
  return (
    <AskAgentContext value={askAgent}>
      {/* The kit stops the clock for the pointer only, and the focus would vanish with a toast. */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only watches the toasts */}
      <div className="contents" onFocus={() => toast.pause()} onBlur={() => toast.play()}>
        <ToastContainer
          aria-label={formatMessage(appShellMessages.toastNotifications)}
          position="top-right"
          autoClose={3000}
          closeOnClick
          pauseOnHover
          style={look}
          // An open dialog takes the pointer from all that doesn't claim it.
          toastStyle={{ fontFamily: 'inherit', cursor: 'pointer', pointerEvents: 'auto' }}
        />
      </div>
    </AskAgentContext>
  )
}
