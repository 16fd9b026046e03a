import { act, cleanup, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test } from 'vitest'
import { createUserMessage } from '../../core/chat/chatMessage'
import { chatStore } from '../../core/chat/store'
import { createCreditsNotice } from '../../core/session/creditsNotice'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { FailedTurn } from './FailedTurn'

afterEach(cleanup)

test('the reason for a failed turn is shown until the next attempt, unless the conversation contains it', () => {
  render(
    <IntlProvider locale="en">
      <MemoryRouter>
        <FailedTurn sessionId="s" />
      </MemoryRouter>
    </IntlProvider>,
  )
  const shown = () => screen.queryByTestId('failed-turn')?.textContent
  const fail = (attempt: string, error: string) =>
    act(() => {
      chatStore.startPromptAttempt('s', attempt)
      chatStore.setSubmitError('s', error)
      chatStore.finishPromptAttemptIfCurrent('s', attempt)
    })
  chatStore.finishSessionLoad('s', toSessionRecord({ sessionId: 's', cwd: '/' }, {}))
  fail('one', 'socket hang up')
  expect(shown()).toMatch(/^The connection dropped .* · socket hang up$/)
  act(() => void chatStore.startPromptAttempt('s', 'two'))
  expect(shown()).toBeUndefined()

  fail('three', 'Provider not set')
  expect(screen.getByRole('button', { name: 'Open Settings' })).toBeTruthy()
  const notice = createCreditsNotice({ message: 'Empty' })
  act(() => void chatStore.setMessages('s', [createUserMessage('Hello', []), notice]))
  expect(shown()).toBeUndefined()
})
