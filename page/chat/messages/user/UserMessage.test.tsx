import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createUserMessage, type ImageAttachment } from '../../../core/chat/messages'
import { UserMessage } from './UserMessage'

const logInfo = vi.fn()
const writeClipboardText = vi.fn(async () => {})
const onMessageUpdate = vi.fn()
const onResend = vi.fn()

const photo: ImageAttachment = { data: 'cGhvdG8=', mimeType: 'image/png', _meta: { name: 'photo' } }
const chart: ImageAttachment = { data: 'Y2hhcnQ=', mimeType: 'image/jpeg' }

beforeEach(() => {
  onMessageUpdate.mockReturnValue(true)
  vi.stubGlobal('hostBridge', { logInfo, writeClipboardText })
})

afterEach(() => {
  cleanup()
  vi.clearAllMocks()
})

function show(text: string, images: ImageAttachment[] = [], deliveryFailed = false) {
  const message = { ...createUserMessage(text, images), id: 'm1' }
  render(
    <IntlProvider locale="en">
      <UserMessage {...{ message, deliveryFailed, onMessageUpdate, onResend }} />
    </IntlProvider>,
  )
  return userEvent.setup()
}

const editor = () => screen.queryByRole<HTMLTextAreaElement>('textbox')
const press = (name: string) => screen.getByRole('button', { name })
const inPlace = 'Edit message in place'
const inFork = 'Fork session with edited message'

async function edit(user: ReturnType<typeof show>, text: string) {
  await user.click(screen.getByTitle('Edit message'))
  const input = screen.getByRole('textbox')
  await user.clear(input)
  if (text) await user.type(input, text)
}

test.each([
  {
    why: 'a changed text',
    text: 'Hi',
    button: inPlace,
    sent: ['m1', 'Hi', 'edit', [photo, chart]],
  },
  { why: 'blanks around it', text: ' Hello ', button: inPlace, sent: undefined },
  {
    why: 'the same text',
    text: 'Hello',
    button: inFork,
    sent: ['m1', 'Hello', 'fork', [photo, chart]],
  },
  { why: 'the images alone', text: '', button: inPlace, sent: ['m1', '', 'edit', [photo, chart]] },
])('saving sends $why as the user means it', async ({ text, button, sent }) => {
  const user = show('Hello', [photo, chart])
  await edit(user, text)
  await user.click(press(button))
  expect(onMessageUpdate.mock.calls).toEqual(sent ? [sent] : [])
  expect(editor()).toBeNull()
})

test('an image can be taken out of a message, but not all that there is', async () => {
  const user = show('Hello', [photo, chart])
  const findRemoveButtons = () =>
    screen.getAllByRole('button', { name: 'Remove image from message' })
  await edit(user, '')
  for (const button of findRemoveButtons()) await user.click(button)
  await user.click(press(inPlace))
  expect(screen.getByRole('alert').textContent).toBe('Message cannot be empty')
  expect(onMessageUpdate).not.toHaveBeenCalled()

  await user.click(press('Cancel editing'))
  await user.click(screen.getByTitle('Edit message'))
  expect(editor()?.value).toBe('Hello')
  for (const button of findRemoveButtons().slice(1)) await user.click(button)
  await user.click(press(inPlace))
  expect(onMessageUpdate).toHaveBeenCalledExactlyOnceWith('m1', 'Hello', 'edit', [photo])
})

test('a session that can’t be changed now leaves the user the text', async () => {
  onMessageUpdate.mockReturnValue(false)
  const user = show('Hello')
  await edit(user, 'Hello again')
  await user.click(press(inPlace))
  expect(editor()?.value).toBe('Hello again')
  expect(screen.getByRole('alert').textContent).toBe('qem is working on it…')
})

test('an edit that failed after all is there when the editor opens again', async () => {
  const user = show('Hello')
  await edit(user, 'Hello again')
  await user.click(press(inPlace))
  expect(editor()).toBeNull()
  await user.click(screen.getByTitle('Edit message'))
  expect(editor()?.value).toBe('Hello again')
  await user.click(press('Cancel editing'))
  await user.click(screen.getByTitle('Edit message'))
  expect(editor()?.value).toBe('Hello')
})

test('the keyboard forks or gives up, and what the user writes stays out of the log', async () => {
  const user = show('My secret')
  await edit(user, 'Another secret')
  await user.keyboard('{Escape}')
  expect(document.activeElement).toBe(screen.getByTitle('Edit message'))
  await user.keyboard('{Enter}')
  await user.type(screen.getByRole('textbox'), '{Enter}too{Control>}{Enter}{/Control}')
  expect(onMessageUpdate).toHaveBeenCalledExactlyOnceWith('m1', 'My secret\ntoo', 'fork', [])
  expect(logInfo).toHaveBeenCalled()
  expect(JSON.stringify(logInfo.mock.calls)).not.toMatch(/secret|Enter|Escape|too/)
})

test('a message that was not sent says so and goes out again with its images', async () => {
  const user = show('Hello', [photo], true)
  expect(screen.getByTestId('user-message-undelivered').textContent).toBe(
    'Not sent · connection lost',
  )
  await user.click(screen.getByTestId('user-message-resend'))
  expect(onResend).toHaveBeenCalledExactlyOnceWith({ id: 'm1', text: 'Hello', images: [photo] })
})

test('copying gives editors the formatted text without buttons, and others its source', async () => {
  const source = 'See `/tmp/notes.txt`:\n\n```sh\nls\n```'
  const user = show(source)
  await user.click(press('Copy'))
  const [item] = await navigator.clipboard.read()
  const read = async (type: string) => (await item?.getType(type))?.text()
  expect(await read('text/plain')).toBe(source)
  const html = await read('text/html')
  expect(html).toContain('/tmp/notes.txt')
  expect(html).not.toContain('<button')
  expect(press('Copied!')).toBeTruthy()
})

test('of a pasted log only the beginning shows, but all of it is copied', async () => {
  const log = Array.from({ length: 2000 }, (_, line) => `line ${line} of the log\n`).join('')
  const user = show(log)
  const isEndShown = () => document.body.textContent.includes('line 1999 of the log')
  expect(screen.getByText(/line 0 of the log/)).toBeTruthy()
  expect(isEndShown()).toBe(false)
  await user.click(press('Copy'))
  expect(writeClipboardText).toHaveBeenCalledExactlyOnceWith(log)
  await user.click(press('Show all'))
  expect(isEndShown()).toBe(true)
})

test('of a long line below an instruction the beginning shows too', () => {
  show(`Translate:\n{"first": 1, ${'"more": 2, '.repeat(2000)}`)
  expect(screen.getByText(/Translate/).textContent).toContain('"first": 1')
})
