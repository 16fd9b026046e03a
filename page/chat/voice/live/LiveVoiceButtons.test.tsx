/*
 * Checks, for one situation per row, both the label of the main button and what a click on it
 * does. Each row overrides the props of an idle button that is ready to start.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { LiveVoiceButtons } from './LiveVoiceButtons'

afterEach(cleanup)

const ready = { status: 'ready' as const, message: 'Start Live voice' }
/**
 * This message has a translation of its own, whereas the next one is unknown and must appear
 * unchanged.
 */
const needsMode = { status: 'unavailable' as const, message: 'Needs autonomous mode.' }
const unknown = { status: 'unavailable' as const, message: 'Come back tomorrow' }

// An empty second column means that the click calls nothing. The row for a live phase with a draft
// shows that a filled composer blocks a start but not a stop.
test.each([
  ['Start Live voice', 'start', { availability: ready }],
  ['Clear the message and attachments to use Live voice', '', { composerEmpty: false }],
  ['Live voice requires Autonomous mode', '', { availability: needsMode }],
  ['Come back tomorrow', '', { availability: unknown }],
  ['Live voice failed. Try again', 'start', { phase: 'error' as const }],
  ['Connecting Live voice', 'stop', { phase: 'connecting' as const }],
  ['Stop Live voice', 'stop', { phase: 'live' as const, composerEmpty: false }],
  ['Stopping Live voice', '', { phase: 'stopping' as const }],
  [
    'Return to active Live voice',
    'start',
    { availability: undefined, composerEmpty: false, activeInAnotherSession: true },
  ],
])('"%s": a click does "%s"', (label, expected, situation) => {
  const done = vi.fn()
  render(
    <IntlProvider locale="en">
      <LiveVoiceButtons
        availability={ready}
        composerEmpty
        phase="idle"
        muted={false}
        activeInAnotherSession={false}
        onStart={() => done('start')}
        onStop={() => done('stop')}
        onToggleMute={() => done('mute')}
        {...situation}
      />
    </IntlProvider>,
  )
  fireEvent.click(screen.getByRole('button', { name: label }))
  // Joins the arguments of all calls, so a second callback would fail the test too, and no call
  // gives an empty string.
  expect(done.mock.calls.flat().join()).toBe(expected)
})
