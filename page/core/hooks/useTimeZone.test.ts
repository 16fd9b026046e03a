import { act, renderHook } from '@testing-library/react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { useTimeZone } from './useTimeZone'

test('times follow a computer that has travelled, once its user is back at the window', () => {
  onTestFinished(() => void vi.unstubAllEnvs())
  vi.stubEnv('TZ', 'Europe/Berlin')
  const { result } = renderHook(useTimeZone)
  expect(result.current).toBe('Europe/Berlin')
  vi.stubEnv('TZ', 'Asia/Tokyo')
  act(() => void window.dispatchEvent(new Event('focus')))
  expect(result.current).toBe('Asia/Tokyo')
})
