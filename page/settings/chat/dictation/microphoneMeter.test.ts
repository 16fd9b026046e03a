import { expect, test, vi } from 'vitest'
import { createMicrophoneMeter, measureLevel } from './microphoneMeter'

test.each([
  [[128, 128], 0],
  [[128 + 12.8, 128 - 12.8], 0.5],
  [[0, 255], 1],
])('the samples %j have the level %d', (bytes, level) => {
  expect(measureLevel(Uint8Array.from(bytes))).toBeCloseTo(level, 1)
})

test('a microphone that opens after the test was stopped is closed at once', async () => {
  const stop = vi.fn()
  const open: ((stream: object) => void)[] = []
  vi.stubGlobal('navigator', {
    mediaDevices: { getUserMedia: () => new Promise((resolve) => open.push(resolve)) },
  })
  const meter = createMicrophoneMeter()
  const started = meter.start()
  expect(meter.get().isTesting).toBe(true)
  meter.stop()
  open[0]?.({ getTracks: () => [{ stop }] })
  await started
  expect(stop).toHaveBeenCalledOnce()
  expect(meter.get()).toEqual({ isTesting: false, level: 0 })
})
