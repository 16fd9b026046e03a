/*
 * Plays a user who grants the permission as soon as the screen is first captured.
 */
import { desktopCapturer, systemPreferences } from 'electron'
import { expect, test, vi } from 'vitest'
import { mayRecordScreen } from './recordingPermission'

test('macOS asks for the permission once, although the runtime calls it denied', async () => {
  const access = vi.spyOn(systemPreferences, 'getMediaAccessStatus')
  access.mockReturnValue('denied')
  const look = vi.spyOn(desktopCapturer, 'getSources').mockImplementation(async () => {
    access.mockReturnValue('granted')
    return []
  })
  expect(await mayRecordScreen('darwin')).toBe(true)

  // The module remembers that it has asked, so this call returns at once, with neither a second
  // capture nor any polling.
  access.mockReturnValue('denied')
  expect(await mayRecordScreen('darwin')).toBe(false)
  expect(look).toHaveBeenCalledOnce()
})
