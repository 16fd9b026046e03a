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

test('the shortcut for reading the last reply aloud shows an error if speech fails', async () => {
  chatStore.setMessages('s', [{ ...createUserMessage('Hello', []), role: 'assistant' }])
  vi.mocked(speakText).mockResolvedValue({ ok: false, error: 'No voice' })
  const wrapper = ({ children }: { children: ReactNode }) => (
    <IntlProvider locale="en">{children}</IntlProvider>
  )
  renderHook(() => useChatShortcuts('s', true, { onRegenerate: vi.fn() }), { wrapper })

  fireEvent.keyDown(document.body, { key: 'P', ctrlKey: true, shiftKey: true })
  expect(speakText).toHaveBeenCalledExactlyOnceWith('Hello')
  const toast = { title: 'Speech playback failed', msg: 'No voice' }
  await waitFor(() => expect(showErrorToast).toHaveBeenCalledExactlyOnceWith(toast))
})
