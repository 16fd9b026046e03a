import { useEffect, useRef } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { reconnectAcpNow } from '../core/acp/connection'
import { useHostEvent } from '../core/hooks/useHostEvent'
import { getDefaultWorkingDir } from '../shell/navigation/newChatWorkingDir'
import { followBellRequests } from '../shell/notifications/bellRequest'
import { leaveScreen } from '../ui/useUnsavedQuestion'

/** A second message within this time is a duplicate and is ignored. */
const messagePauseMs = 1000

const isTextField = (field: Element) =>
  !(field instanceof HTMLInputElement) || field.type === 'text'

/** On a chat screen this is the chat's text box. */
function focusFirstField() {
  const screen = document.querySelector('main') ?? document
  const fields = [...screen.querySelectorAll<HTMLElement>('input, textarea')]
  fields.find((field) => isTextField(field) && field.checkVisibility())?.focus()
}

/** Carries out what the host asks of the window, such as showing a screen or sending a message. */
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
    // For the current screen, replace the history entry, so that going back takes one step.
    const replace = path.split('?')[0] === pathname
    leaveScreen(() => navigate(path, { replace }))
  })
  useHostEvent('set-initial-message', (_event, text, options) => {
    if (!text || performance.now() - messageTakenAt.current < messagePauseMs) return
    messageTakenAt.current = performance.now()
    const noAutoSubmit = options?.noAutoSubmit ?? false
    // Only links leave the message for the user to send.
    const initialMessage = { msg: text, images: [], isFromLink: noAutoSubmit }
    const query = { query: text, dir: getDefaultWorkingDir(), viewType: 'pair' }
    leaveScreen(
      () => navigate('/pair', { state: { initialMessage, noAutoSubmit } }),
      // With a `viewType` the host opens a new window instead of passing the text to an open one.
      () => noAutoSubmit || hostBridge.createChatWindow(query),
    )
  })
}
