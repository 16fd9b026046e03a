import { cleanup, renderHook, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { draftStorage } from '../../../core/drafts/draftStorage'
import { getDraft, setDraft } from '../drafts'
import { useInitialText } from './useInitialText'

afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
})

const open = (chat: string, text: string) =>
  renderHook((props) => useInitialText(chat, props.text, true), { initialProps: { text } })

test('the initial text fills the composer but never replaces what the user wrote', async () => {
  const { rerender } = open('chat', 'Do {{this}}')
  rerender({ text: 'Do that' })
  await waitFor(() => expect(getDraft('chat')).toBe('Do that'))
  setDraft('chat', 'Do that, please')
  rerender({ text: '' })
  rerender({ text: 'Do that' })
  await Promise.resolve()
  expect(getDraft('chat')).toBe('Do that, please')
})

test('a draft left by a closed window takes precedence over the initial text', async () => {
  const left = new Map([['draft.recipe', 'Do that, but later']])
  vi.spyOn(draftStorage, 'takeLeft').mockImplementation(async (key, take) => {
    const text = left.get(key)
    left.delete(key)
    if (text) take(text)
  })
  open('recipe', 'Do that')
  await waitFor(() => expect(getDraft('recipe')).toBe('Do that, but later'))
})
