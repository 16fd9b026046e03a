import { cleanup, renderHook } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { getDraft, setDraft } from '../drafts'
import { useInitialText } from './useInitialText'

afterEach(cleanup)

test('a chat begins with its text, which never replaces what the user wrote', () => {
  const { rerender } = renderHook(({ text }) => useInitialText('chat', text), {
    initialProps: { text: 'Do {{this}}' },
  })
  rerender({ text: 'Do that' })
  expect(getDraft('chat')).toBe('Do that')
  setDraft('chat', 'Do that, please')
  rerender({ text: '' })
  rerender({ text: 'Do that' })
  expect(getDraft('chat')).toBe('Do that, please')
})
