/*
 * Renders the status line in chosen chat states and checks when it shows a compaction and that its
 * live region lasts.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test } from 'vitest'
import { ChatState, createUserMessage } from '../../../core/chat/chatMessage'
import { StatusLine } from './StatusLine'

afterEach(cleanup)

test.each([
  { chatState: ChatState.Thinking, isShown: true },
  { chatState: ChatState.Idle, isShown: false },
])('in the state $chatState, an unfinished compaction is shown: $isShown', (turn) => {
  // Holds the command but no end of the compaction, as after a failed turn, so only the chat state
  // can hide the line.
  const structure = [createUserMessage('/compact', [])]
  render(
    <IntlProvider locale="en">
      <StatusLine sessionId="s" chatState={turn.chatState} structure={structure} />
    </IntlProvider>,
  )
  expect(screen.queryByTestId('manual-compact-pending') !== null).toBe(turn.isShown)
})

test('screen readers hear what the agent does from a region that was there before', () => {
  const show = (chatState: ChatState) => (
    <IntlProvider locale="en">
      <StatusLine sessionId="s" chatState={chatState} structure={[]} />
    </IntlProvider>
  )
  const { rerender } = render(show(ChatState.Idle))
  const region = screen.getByRole('status')
  expect(region.textContent).toBe('')
  rerender(show(ChatState.Thinking))
  // `toBe` compares the elements themselves: a region created together with its text might not be
  // read out, so the empty one has to stay and be filled.
  expect(screen.getByRole('status')).toBe(region)
  expect(region.textContent).toContain('qem is thinking')
})
