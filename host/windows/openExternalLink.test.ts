import { dialog, shell } from 'electron'
import { beforeEach, expect, test, vi } from 'vitest'
import { openExternalLink } from './openExternalLink'

const open = vi.spyOn(shell, 'openExternal')
const ask = vi.spyOn(dialog, 'showMessageBox')

beforeEach(() => {
  open.mockReset().mockResolvedValue()
  ask.mockReset().mockResolvedValue({ response: 0, checkboxChecked: false })
})

test.each([
  ['javascript:alert(1)', 'blocked'],
  [' java\nscript:alert(1)', 'blocked'],
  ['FILE:///etc/hosts', 'blocked'],
  ['no link', 'blocked'],
  ['mailto:a@b.example', 'opened'],
  ['https://site.example/', 'opened'],
])('%j is %s without a question', async (link, result) => {
  expect(await openExternalLink(link)).toBe(result)
  expect(ask).not.toHaveBeenCalled()
  expect(open.mock.calls).toEqual(result === 'opened' ? [[link]] : [])
})

test('a link of another scheme opens only after the user agreed', async () => {
  const link = "example-app://open?text=$'"
  expect(await openExternalLink(link, undefined, 'de_DE')).toBe('cancelled')
  expect(open).not.toHaveBeenCalled()
  expect(ask).toHaveBeenCalledWith(
    expect.objectContaining({
      message: 'example-app:-Link öffnen?',
      detail: `Dies öffnet: ${link}`,
      buttons: ['Abbrechen', 'Öffnen'],
      defaultId: 0,
      cancelId: 0,
    }),
  )
  ask.mockResolvedValue({ response: 1, checkboxChecked: false })
  expect(await openExternalLink(link)).toBe('opened')
})

test('a link that nobody has clicked opens only after the user agreed, whatever its scheme', async () => {
  const link = 'https://site.example/?q=secret'
  expect(await openExternalLink(`${link}\n\n`, undefined, 'en', 'ask')).toBe('cancelled')
  expect(open).not.toHaveBeenCalled()
  expect(ask.mock.lastCall?.at(-1)).toMatchObject({ detail: `This will open: ${link}` })
  expect(await openExternalLink(link, undefined, 'en', 'refuse')).toBe('cancelled')
  expect(await openExternalLink('file:///etc', undefined, 'en', 'refuse')).toBe('blocked')
  expect(ask).toHaveBeenCalledOnce()
})
