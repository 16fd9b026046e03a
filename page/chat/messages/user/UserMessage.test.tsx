import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createUserMessage, type ImageAttachment } from '../../../core/chat/chatMessage'
import { chatStore } from '../../../core/chat/store'
import { toSessionRecord } from '../../../core/session/sessionRecord'
import { isEditingMessage } from './isEditingMessage'
import { UserMessage } from './UserMessage'

const logInfo = vi.fn()
const writeClipboardText = vi.fn(async () => {})
const onMessageUpdate = vi.fn()
const onResend = vi.fn()

const photo: ImageAttachment = { data: 'cGhvdG8=', mimeType: 'image/png', _meta: { name: 'photo' } }
const chart: ImageAttachment = { data: 'Y2hhcnQ=', mimeType: 'image/jpeg' }

beforeEach(() => {
  onMessageUpdate.mockResolvedValue('sent')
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
      <UserMessage sessionId="s" {...{ message, deliveryFailed, onMessageUpdate, onResend }} />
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
  {
    why: 'nothing if only white space was added',
    text: ' Hello ',
    button: inPlace,
    sent: undefined,
  },
  {
    why: 'the same text',
    text: 'Hello',
    button: inFork,
    sent: ['m1', 'Hello', 'fork', [photo, chart]],
  },
  {
    why: 'the images without text',
    text: '',
    button: inPlace,
    sent: ['m1', '', 'edit', [photo, chart]],
  },
])('saving sends $why', async ({ text, button, sent }) => {
  const user = show('Hello', [photo, chart])
  await edit(user, text)
  await user.click(press(button))
  expect(onMessageUpdate.mock.calls).toEqual(sent ? [sent] : [])
  expect(editor()).toBeNull()
})

test('an image can be removed from a message unless nothing would be left', async () => {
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

test('the editor stays open if the session can’t be changed now, or the user decides against it', async () => {
  onMessageUpdate.mockResolvedValueOnce('cancelled').mockResolvedValueOnce('refused')
  const user = show('Hello')
  await edit(user, 'Hello again')
  await user.click(press(inPlace))
  expect(editor()?.value).toBe('Hello again')
  expect(screen.queryByRole('alert')).toBeNull()
  await user.click(press(inPlace))
  expect(editor()?.value).toBe('Hello again')
  expect(screen.getByRole('alert').textContent).toBe('qem is working on it…')
  expect(document.activeElement).toBe(editor())

  const record = toSessionRecord({ sessionId: 's', cwd: '/' }, {})
  act(() => chatStore.finishSessionLoad('s', record))
  expect(screen.queryByRole('alert')).toBeNull()
})

test('the editor restores the text of an edit that failed', async () => {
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

test('shortcuts fork or cancel, and the text of the message is not logged', async () => {
  const user = show('My secret')
  await edit(user, 'Another secret')
  await user.keyboard('{Escape}')
  expect(document.activeElement).toBe(screen.getByTitle('Edit message'))
  expect(isEditingMessage('s')).toBe(false)
  await user.keyboard('{Enter}')
  expect(isEditingMessage('s')).toBe(true)
  await user.type(screen.getByRole('textbox'), '{Enter}too{Control>}{Enter}{/Control}')
  expect(onMessageUpdate).toHaveBeenCalledExactlyOnceWith('m1', 'My secret\ntoo', 'fork', [])
  expect(logInfo).toHaveBeenCalled()
  expect(JSON.stringify(logInfo.mock.calls)).not.toMatch(/secret|Enter|Escape|too/)
})

test('an unsent message is marked and can be resent with its images', async () => {
  const user = show('Hello', [photo], true)
  expect(screen.getByTestId('user-message-undelivered').textContent).toBe('Not sent')
  await user.click(screen.getByTestId('user-message-resend'))
  expect(onResend).toHaveBeenCalledExactlyOnceWith({ id: 'm1', text: 'Hello', images: [photo] })
})

test('copying provides formatted text without buttons and the source as plain text', async () => {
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

test('only the beginning of a pasted log is shown, but all of it is copied', async () => {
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

test('a very long line after an instruction is shown in part', () => {
  show(`Translate:\n{"first": 1, ${'"more": 2, '.repeat(2000)}`)
  expect(screen.getByText(/Translate/).textContent).toContain('"first": 1')
})

test('the beginning of very long code is shown as code', () => {
  show(`Fix this:\n\`\`\`text\n${'  line of code\n'.repeat(1000)}\`\`\`\nThanks`)
  expect(document.querySelector('pre')?.textContent).toMatch(/^ {2}line of code\n/)
})
