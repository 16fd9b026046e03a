import { act, renderHook, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { defaultSettings } from '../../../bridge/settings'
import { changeExternalQemd, usePlatformMode } from './platformMode'

afterEach(() => vi.unstubAllGlobals())

test('the mode follows the setting, and is Aqo while that can not be read', async () => {
  let tell = (_change: { key: string }) => {}
  const getSetting = vi.fn(async () => ({ enabled: true, url: 'https://site', secret: '' }))
  getSetting.mockRejectedValueOnce(new Error('The host is busy'))
  vi.stubGlobal('hostBridge', {
    getSetting,
    onSettingsChanged: (listener: typeof tell) => {
      tell = listener
      return () => {}
    },
  })
  const { result } = renderHook(usePlatformMode)
  await waitFor(() => expect(result.current.config).toMatchObject({ enabled: false }))
  expect(result.current.mode).toBe('aqo')
  act(() => tell({ key: 'externalQemd' }))
  await waitFor(() => expect(result.current.mode).toBe('hox'))
})

test('changing a setting that could not be read fails instead of erasing its address', async () => {
  const setSetting = vi.fn()
  vi.stubGlobal('hostBridge', { getSetting: async () => defaultSettings.externalQemd, setSetting })
  await expect(changeExternalQemd({ enabled: false })).rejects.toThrow()
  expect(setSetting).not.toHaveBeenCalled()
})
