import { useEffect, useRef } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { reconnectAcpNow } from '../core/acp/connection'
import { useHostEvent } from '../core/useHostEvent'
import { followBellRequests } from '../shell/notifications/bellRequest'
import { leaveScreen } from '../ui/useUnsavedQuestion'

/** Of messages that come faster than anyone types them, the first one counts. */
const messagePauseMs = 1000

const isTextField = (field: Element) =>
  !(field instanceof HTMLInputElement) || field.type === 'text'

/** Usually the text box of the chat. */
function focusFirstField() {
  const screen = document.querySelector('main') ?? document
  const fields = [...screen.querySelectorAll<HTMLElement>('input, textarea')]
  fields.find((field) => isTextField(field) && field.checkVisibility())?.focus()
}

/** Does what the host asks of the window. */
export function useHostRequests() {
  const navigate = useNavigate()
  const { pathname } = useLocation()
  const messageTakenAt = useRef(Number.NEGATIVE_INFINITY)

  useHostEvent('system-resume', () => reconnectAcpNow())
  useHostEvent('focus-input', focusFirstField)
  useEffect(followBellRequests, [])
  useHostEvent('set-view', (_event, view, section) => {
    const isSettings = view === 'settings' && section
    const path = isSettings ? `/settings?section=${encodeURIComponent(section)}` : `/${view}`
    // A second entry for the screen on show would make the way back one step longer.
    const replace = path.split('?')[0] === pathname
    leaveScreen(() => navigate(path, { replace }))
  })
  useHostEvent('set-initial-message', (_event, text, options) => {
    if (!text || performance.now() - messageTakenAt.current < messagePauseMs) return
    messageTakenAt.current = performance.now()
    const initialMessage = { msg: text, images: [] }
    const state = { initialMessage, noAutoSubmit: options?.noAutoSubmit }
    leaveScreen(() => navigate('/pair', { state }))
  })
}
