import { fireEvent, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { IntlProvider } from 'react-intl'
import { expect, test, vi } from 'vitest'
import { createUserMessage } from '../../core/chat/chatMessage'
import { chatStore } from '../../core/chat/store'
import { showErrorToast } from '../../ui/toasts/showToast'
import { speakText } from '../voice/speechQueue'
import { useChatShortcuts } from './useChatShortcuts'

vi.mock('../../ui/toasts/showToast')
vi.mock('../voice/speechQueue')

const wrapper = ({ children }: { children: ReactNode }) => (
  <IntlProvider locale="en">{children}</IntlProvider>
)

test('the shortcut for reading the last reply aloud shows an error if speech fails', async () => {
  chatStore.setMessages('s', [{ ...createUserMessage('Hello', []), role: 'assistant' }])
  vi.mocked(speakText).mockResolvedValue({ ok: false, error: 'No voice' })
  renderHook(() => useChatShortcuts('s', true, { onRegenerate: vi.fn() }), { wrapper })

  fireEvent.keyDown(document.body, { key: 'P', ctrlKey: true, shiftKey: true })
  expect(speakText).toHaveBeenCalledExactlyOnceWith('Hello')
  const toast = { title: 'Speech playback failed', msg: 'No voice' }
  await waitFor(() => expect(showErrorToast).toHaveBeenCalledExactlyOnceWith(toast))
})

test.each([
  ['a Latin layout', { key: 'R', code: 'KeyO' }, true],
  ['the Russian layout', { key: 'К', code: 'KeyR' }, true],
  ['a Latin layout with another letter in its place', { key: 'S', code: 'KeyR' }, false],
])('on %s, the shortcut for a new reply works by its letter', (_layout, press, isShortcut) => {
  const question = createUserMessage('Hello', [])
  chatStore.setMessages('s', [question, { ...createUserMessage('Hi', []), role: 'assistant' }])
  const onRegenerate = vi.fn()
  renderHook(() => useChatShortcuts('s', true, { onRegenerate }), { wrapper })

  const isLeftToBrowser = fireEvent.keyDown(document.body, {
    ...press,
    ctrlKey: true,
    shiftKey: true,
  })
  expect(isLeftToBrowser).toBe(!isShortcut)
  expect(onRegenerate).toHaveBeenCalledTimes(isShortcut ? 1 : 0)
})
