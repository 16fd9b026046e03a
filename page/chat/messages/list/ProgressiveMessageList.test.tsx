import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type ChatMessage, getPlainText } from '../../../core/chat/chatMessage'
import { cutOffTurns } from '../../../core/chat/cutOffTurns'
import { chatStore } from '../../../core/chat/store'
import { toSessionRecord } from '../../../core/session/sessionRecord'
import { IsSearching } from '../../../ui/search/SearchContainer'
import { forgetStop, noteStop } from '../../background/unasked/stoppedSessions'
import type { ConversationActions } from '../conversationActions'
import { ProgressiveMessageList } from './ProgressiveMessageList'

const drawn = vi.hoisted(() => ({ texts: [] as string[], explainsSilence: false }))
vi.mock('../assistant/AssistantMessage', () => ({
  AssistantMessage({ message, isTurnRunning, explainsSilence }: ReplyProps) {
    drawn.texts.push(getPlainText(message))
    drawn.explainsSilence = explainsSilence
    return <p>{`${getPlainText(message)}${isTurnRunning ? ' (at work)' : ''}`}</p>
  },
}))
vi.mock('../user/UserMessage', () => ({
  UserMessage: ({ message, deliveryFailed }: { message: ChatMessage; deliveryFailed: boolean }) => (
    <p>{`${getPlainText(message)}${deliveryFailed ? ' (not sent)' : ''}`}</p>
  ),
}))

interface ReplyProps {
  message: ChatMessage
  isTurnRunning: boolean
  explainsSilence: boolean
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('hostBridge', { platform: 'linux' })
  drawn.texts = []
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const say = (text: string, extra: Partial<ChatMessage> = {}): ChatMessage => ({
  id: text,
  role: 'assistant',
  created: 1,
  content: [{ type: 'text', text }],
  metadata: { userVisible: true, agentVisible: true },
  ...extra,
})
const ask = (text: string) => say(text, { role: 'user' })
const conversation = (count: number) =>
  Array.from({ length: count }, (_, index) => say(`m${index}`))

const actions: ConversationActions = {
  append() {},
  onMessageUpdate: async () => 'refused',
  onResend() {},
  onRegenerate() {},
  submitElicitationResponse: async () => false,
}
const isUserMessage = ({ role }: ChatMessage) => role === 'user'
const noNotifications = new Map()
const onDisplayWindowChange = vi.fn()
const onRenderingComplete = vi.fn()

const list = (messages: readonly ChatMessage[], isStreamingMessage = false) => (
  <IntlProvider locale="en">
    <ProgressiveMessageList
      sessionId="s1"
      messages={messages}
      isUserMessage={isUserMessage}
      toolCallNotifications={noNotifications}
      isStreamingMessage={isStreamingMessage}
      actions={actions}
      {...{ onDisplayWindowChange, onRenderingComplete }}
    />
  </IntlProvider>
)

const shown = () => screen.queryAllByTestId('message-container').map((row) => row.textContent)
/** Small steps, because each batch is scheduled only after the previous one was rendered. */
function wait(milliseconds: number) {
  for (let passed = 0; passed < milliseconds; passed += 10) act(() => vi.advanceTimersByTime(10))
}

test('a streamed chunk renders only its own message', () => {
  const earlier = [ask('Hello'), say('One'), say('Two')]
  const { rerender } = render(list([...earlier, say('Thr', { id: 'new' })], true))
  drawn.texts = []
  rerender(list([...earlier, say('Three', { id: 'new' })], true))
  expect(drawn.texts).toEqual(['Three'])
})

test('a long conversation shows its newest messages at once and the rest shortly after', () => {
  onRenderingComplete.mockClear()
  const messages = conversation(60)
  const { rerender } = render(list(messages))
  expect(shown()).toEqual(messages.slice(10).map(getPlainText))
  screen.getByText('Loading messages... (50/60)')

  rerender(list([...messages, say('newest')]))
  expect(shown().at(-1)).toBe('newest')
  wait(200)
  expect(shown()).toEqual([...messages.map(getPlainText), 'newest'])
  expect(screen.queryByText(/^Loading messages/)).toBeNull()
  wait(100)
  expect(onRenderingComplete).toHaveBeenCalledOnce()
})

test('the middle of a very long conversation is hidden until the user shows it', () => {
  const messages = conversation(230)
  render(list(messages))
  wait(3000)
  const texts = messages.map(getPlainText)
  expect(shown()).toEqual([...texts.slice(0, 20), ...texts.slice(30)])
  screen.getByText(/first 20 and last 200 messages \(10 earlier messages hidden\)/)
  expect(onDisplayWindowChange).toHaveBeenLastCalledWith(10)

  fireEvent.click(screen.getByRole('button', { name: 'Show all' }))
  wait(200)
  expect(shown()).toEqual(texts)
  expect(onDisplayWindowChange).toHaveBeenLastCalledWith(0)
})

test.each([
  { missing: 'the oldest', count: 120, after: 0 },
  { missing: 'the middle', count: 230, after: 3000 },
])('opening the search renders all messages when $missing are missing', ({ count, after }) => {
  const search = (isOpen: boolean) => (
    <IsSearching value={isOpen}>{list(conversation(count))}</IsSearching>
  )
  const { rerender } = render(search(false))
  wait(after)
  expect(shown().length).toBeLessThan(count)
  rerender(search(true))
  wait(after)
  expect(shown()).toHaveLength(count)
})

test('a tool counts as working while its turn runs, even after later messages', () => {
  const call = (id: string) =>
    say(id, {
      content: [
        { type: 'text', text: id },
        {
          type: 'toolRequest',
          id,
          toolCall: { status: 'success', value: { name: 'read', arguments: {} } },
        },
      ],
    })
  const steer = say('Faster', {
    role: 'user',
    metadata: { userVisible: true, agentVisible: true, steer: true },
  })
  const messages = [ask('A'), call('old'), ask('B'), call('new'), steer, say('And')]
  const { rerender } = render(list(messages, true))
  expect(shown()).toEqual(['A', 'old', 'B', 'new (at work)', 'Faster', 'And'])
  rerender(list(messages, false))
  expect(shown()).toContain('new')

  // The turn may also run in another window.
  chatStore.finishSessionLoad('s1', toSessionRecord({ sessionId: 's1', cwd: '/' }, {}))
  act(() => chatStore.setBusyElsewhere('s1', true))
  expect(shown()).toContain('new (at work)')
  act(() => chatStore.setBusyElsewhere('s1', false))
})

test('a missing reply is explained unless the turn was stopped or still goes on', () => {
  const messages = [ask('Hello'), say('')]
  chatStore.finishSessionLoad('s1', toSessionRecord({ sessionId: 's1', cwd: '/' }, {}))
  const { rerender } = render(list(messages, true))
  const isExplained = () => {
    rerender(list(messages))
    return drawn.explainsSilence
  }
  expect(drawn.explainsSilence).toBe(false)
  expect(isExplained()).toBe(true)

  noteStop('s1')
  expect(isExplained()).toBe(false)
  forgetStop('s1')
  expect(isExplained()).toBe(true)

  act(() => cutOffTurns.set({ s1: 'resuming' }))
  expect(isExplained()).toBe(false)
  act(() => cutOffTurns.set({ s1: undefined }))
  expect(isExplained()).toBe(true)

  act(() => chatStore.setBusyElsewhere('s1', true))
  expect(isExplained()).toBe(false)
  act(() => chatStore.setBusyElsewhere('s1', false))
})

test('a message is marked as not sent after a transient error', () => {
  const messages = [ask('First'), say('Yes'), ask('Second')]
  chatStore.setSubmitError('s1', 'connection reset')
  render(list(messages))
  expect(shown()).toEqual(['First', 'Yes', 'Second (not sent)'])
  act(() => void chatStore.setSubmitError('s1', 'out of credits'))
  expect(shown()).toContain('Second')
})
