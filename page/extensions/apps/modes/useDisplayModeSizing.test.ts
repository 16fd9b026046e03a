import { act, renderHook } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useDisplayModeSizing } from './useDisplayModeSizing'

test.each([
  ['pip', ['pip'], false, 'pip'],
  ['pip', ['fullscreen'], true, 'inline'],
  ['fullscreen', [], true, 'fullscreen'],
  // An unasked full screen could cover a question, and vanish between the clicks of a double click.
  ['fullscreen', [], false, 'inline'],
] as const)(
  'an app that requests %s, with declared modes %j and a recent click: %s, gets %s',
  (wanted, declared, isActivated, given) => {
    const { result } = renderHook(() => useDisplayModeSizing('inline', 'ui://app'))
    let answer: string | undefined
    act(() => {
      answer = result.current.requestDisplayMode(wanted, declared, isActivated)
    })
    expect(answer).toBe(given)
    expect(result.current.activeDisplayMode).toBe(given)
  },
)

test('an app that was put back floats again only after a click', () => {
  const { result } = renderHook(() => useDisplayModeSizing('inline', 'ui://app'))
  const float = (isActivated: boolean) => {
    act(() => void result.current.requestDisplayMode('pip', [], isActivated))
    return result.current.activeDisplayMode
  }
  expect(float(false)).toBe('pip')
  act(() => result.current.changeDisplayMode('inline'))
  expect(float(false)).toBe('inline')
  expect(float(true)).toBe('pip')
})
