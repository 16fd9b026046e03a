import { act, renderHook } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useDisplayModeSizing } from './useDisplayModeSizing'

test.each([
  ['pip', ['pip'], false, 'pip'],
  ['pip', ['fullscreen'], true, 'inline'],
  ['fullscreen', [], true, 'fullscreen'],
  // It could lay a picture over a question, and vanish at the first of two clicks.
  ['fullscreen', [], false, 'inline'],
] as const)(
  'an app that asks for %s, having declared %j and used: %s, gets and is told %s',
  (wanted, declared, isUsed, given) => {
    const { result } = renderHook(() => useDisplayModeSizing('inline', 'ui://app'))
    let answer: string | undefined
    act(() => {
      answer = result.current.requestDisplayMode(wanted, declared, isUsed)
    })
    expect(answer).toBe(given)
    expect(result.current.activeDisplayMode).toBe(given)
  },
)
