import { act, cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react'
import { type Ref, useImperativeHandle } from 'react'
import { IntlProvider } from 'react-intl'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { getDraft, setDraft } from '../drafts'
import type { MentionPopoverHandle } from '../mentions/MentionPopover'
import type { MentionItem } from '../mentions/mentionItem'
import { TextBox } from './TextBox'

const send = vi.fn()
const execCommand = vi.fn()
const choose = vi.fn()
let entries: readonly MentionItem[] | undefined
vi.mock('../mentions/MentionPopover', () => ({
  MentionPopover({ ref }: { ref: Ref<MentionPopoverHandle> }) {
    useImperativeHandle(ref, () => ({ getDisplayFiles: () => entries, selectFile: choose }))
    return null
  },
}))

beforeAll(() => {
  vi.stubGlobal('hostBridge', { platform: 'linux' })
  document.execCommand = execCommand
})
afterAll(() => vi.unstubAllGlobals())
afterEach(cleanup)

beforeEach(() => {
  vi.clearAllMocks()
  setDraft('chat', '')
  const controls = {
    getText: () => getDraft('chat'),
    setText: (text: string) => setDraft('chat', text),
    insert: vi.fn(),
    focus: vi.fn(),
    send,
  }
  const history = { handleKey: () => false, reset: vi.fn() }
  render(
    <IntlProvider locale="en">
      <TextBox
        chat="chat"
        inputRef={{ current: null }}
        controls={controls}
        history={history}
        isReadOnly={false}
        isVisible
        sessionId="chat"
      />
    </IntlProvider>,
  )
})

const box = () => screen.getByRole<HTMLTextAreaElement>('textbox')

function type(value: string) {
  fireEvent.change(box(), { target: { value, selectionStart: value.length } })
}

test.each([
  { keys: {}, sends: 1 },
  { keys: { ctrlKey: true }, sends: 1 },
  { keys: { shiftKey: true }, sends: 0 },
  { keys: { altKey: true }, sends: 0, edits: [['insertLineBreak']] },
  { keys: { isComposing: true }, sends: 0 },
  { keys: { keyCode: 229 }, sends: 0 },
  { keys: { repeat: true }, sends: 0 },
])('Enter with $keys', ({ keys, sends, edits = [] }) => {
  type('Hi')
  const event = createEvent.keyDown(box(), { key: 'Enter', ...keys })
  fireEvent(box(), event)
  expect(send).toHaveBeenCalledTimes(sends)
  expect(execCommand.mock.calls).toEqual(edits)
})

test('a new text box does not take the focus', () => {
  expect(document.activeElement).toBe(document.body)
})

test.each([
  { composed: '今天天气', from: '', written: '今天天气今天天气', kept: '今天天气' },
  { composed: '收到收到', from: '收到收到', written: '收到收到收到收到', kept: '收到收到收到收到' },
  { composed: '哈哈哈哈哈哈哈哈', from: '', written: '哈哈哈哈哈哈哈哈', kept: '哈哈哈哈哈哈哈哈' },
])('$written, composed as $composed after "$from", becomes $kept', (composition) => {
  const { composed, from, written, kept } = composition
  type(from)
  fireEvent.compositionStart(box())
  type(written)
  expect(box().value).toBe(written)
  fireEvent(box(), Object.assign(createEvent.compositionEnd(box()), { data: composed }))
  expect(box().value).toBe(kept)
})

const item: MentionItem = { itemType: 'File', name: 'a', extra: '/a', relativePath: 'a' }
test.each([
  { list: 'has entries', found: [item], chosen: 1, sent: 0 },
  { list: 'still loads', found: undefined, chosen: 1, sent: 0 },
  { list: 'has nothing', found: [], chosen: 0, sent: 1 },
])('Enter while the list of mentions $list', ({ found, chosen, sent }) => {
  entries = found
  type('Read @a')
  fireEvent.keyDown(box(), { key: 'Enter' })
  expect([choose.mock.calls.length, send.mock.calls.length]).toEqual([chosen, sent])
})

test('the list of mentions closes when its text is gone', () => {
  type('/clear')
  expect(box().hasAttribute('aria-controls')).toBe(true)
  act(() => setDraft('chat', ''))
  expect(box().hasAttribute('aria-controls')).toBe(false)
})
