import { expect, test } from 'vitest'
import { isPermitted } from './permissions'

const entry = 'file:///opt/qem/page/index.html'
const page = { isMainFrame: true, requestingUrl: `${entry}#/pair?` }
const app = {
  isMainFrame: false,
  requestingUrl: 'http://app-1.localhost:4100/mcp-app-guest?nonce=1',
}
const camera: ('video' | 'audio')[] = ['video']
const microphone: ('video' | 'audio')[] = ['audio']

test.each([
  ['the page hears', 'media', { ...page, mediaTypes: microphone }, true],
  ['the page sees', 'media', { ...page, mediaTypes: camera }, false],
  ['the page copies', 'clipboard-sanitized-write', page, true],
  ['the page reads the clipboard', 'clipboard-read', page, false],
  ['an app sees', 'media', { ...app, mediaTypes: camera }, true],
  ['an app locates', 'geolocation', app, true],
  ['an app notifies', 'notifications', app, false],
  [
    'another site in a frame hears',
    'media',
    { ...app, requestingUrl: 'https://a.test/mcp-app-guest' },
    false,
  ],
  ['another page hears', 'media', { ...page, requestingUrl: 'file:///tmp/index.html' }, false],
])('%s: %s', (_case, permission, details, expected) => {
  expect(isPermitted(permission, details, entry)).toBe(expected)
})
