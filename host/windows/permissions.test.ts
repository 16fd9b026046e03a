import { systemPreferences } from 'electron'
import { expect, test, vi } from 'vitest'
import { grantRequest, isPermitted } from './permissions'

const entry = 'file:///opt/qem/page/index.html'
const page = { isMainFrame: true, requestingUrl: `${entry}#/pair?` }
const app = {
  isMainFrame: false,
  requestingUrl: 'http://app-1.localhost:4100/mcp-app-guest?nonce=1',
}
const camera: ('video' | 'audio')[] = ['video']
const microphone: ('video' | 'audio')[] = ['audio']

test.each([
  ['the page uses the microphone', 'media', { ...page, mediaTypes: microphone }, true],
  ['the page uses the camera', 'media', { ...page, mediaTypes: camera }, false],
  ['the page copies', 'clipboard-sanitized-write', page, true],
  ['the page reads the clipboard', 'clipboard-read', page, false],
  ['an app uses the camera', 'media', { ...app, mediaTypes: camera }, true],
  ['an app uses the location', 'geolocation', app, true],
  ['an app shows notifications', 'notifications', app, false],
  [
    'another site in a frame uses the microphone',
    'media',
    { ...app, requestingUrl: 'https://a.test/mcp-app-guest' },
    false,
  ],
  ['another page', 'media', { ...page, requestingUrl: 'file:///tmp/index.html' }, false],
])('%s: %s', (_case, permission, details, expected) => {
  expect(isPermitted(permission, details, entry)).toBe(expected)
})

test('on macOS the user also has to allow each device to the application', async () => {
  vi.spyOn(process, 'platform', 'get').mockReturnValue('darwin')
  const ask = vi.spyOn(systemPreferences, 'askForMediaAccess')
  ask.mockImplementation(async (device) => device === 'microphone')
  expect(await grantRequest('media', { ...page, mediaTypes: microphone }, entry)).toBe(true)
  expect(await grantRequest('media', { ...app, mediaTypes: ['audio', 'video'] })).toBe(false)
  expect(ask.mock.calls).toEqual([['microphone'], ['microphone'], ['camera']])
})
