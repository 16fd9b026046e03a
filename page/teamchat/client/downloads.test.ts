import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../testPlatform'
import { createDownloads } from './downloads'
import { fileLimits } from './fileLimits'

/** Content that the host has written, by token. */
const written = new Map<string, string>()
const host = {
  saveImFileStart: vi.fn(async (name: string) => {
    written.set(name, '')
    return { ok: true, token: name, path: `/downloads/${name}`, name }
  }),
  saveImFileAppend: vi.fn(async (token: string, base64: string) => {
    written.set(token, written.get(token) + atob(base64))
    return { ok: true, size: written.get(token)?.length }
  }),
  saveImFileFinish: async (name: string) => ({
    ok: true,
    path: `/downloads/${name}`,
    name,
    size: 0,
  }),
  saveImFileAbort: async (token: string) => written.delete(token),
  openLocalFile: vi.fn(async (_path: string) => ({ ok: true })),
  revealLocalPath: vi.fn(async (_path: string) => ({ success: true })),
}

const content = 'All of the file'
/** Replies with up to five bytes at a time, and with none after `end`. */
const sendUpTo =
  (end: number) =>
  ({ offset }: Record<string, unknown>) => {
    const start = Number(offset)
    const piece = content.slice(start, Math.min(start + 5, end))
    return {
      content_b64: btoa(piece),
      name: 'plan.txt',
      size: piece.length,
      has_more: start + piece.length < content.length,
    }
  }

const limits = fileLimits.parse({ max_bytes: 100 })
const create = () => createDownloads(() => limits, vi.fn())
beforeEach(() => {
  written.clear()
  localStorage.clear()
  vi.clearAllMocks()
})
afterEach(() => vi.unstubAllGlobals())

test('a file is downloaded completely, and other windows know about it', async () => {
  stubPlatform({ im_file_get: sendUpTo(content.length) }, host)
  await create().downloadFile('g', 1, 'Plan')
  expect(written.get('plan.txt')).toBe(content)
  const saved = { status: 'done', name: 'plan.txt', path: '/downloads/plan.txt' }
  expect(create().get().fileStates).toEqual({ 'g:1': saved })
})

test.each([
  ['an empty piece with more announced', sendUpTo(10)],
  ['a file that never ends', () => sendUpTo(10)({ offset: 0 })],
])('%s is an error, and leaves no file behind', async (_what, send) => {
  stubPlatform({ im_file_get: send }, host)
  const downloads = create()
  await downloads.downloadFile('g', 1, 'Plan')
  expect(downloads.get().fileStates).toMatchObject({ 'g:1': { status: 'error' } })
  expect(written.size).toBe(0)
})

test("two windows that save files keep each other's entries", async () => {
  stubPlatform({ im_file_get: sendUpTo(content.length) }, host)
  const [first, second] = [create(), create()]
  await first.downloadFile('g', 1, 'Plan')
  await second.downloadFile('g', 2, 'Plan')
  expect(Object.keys(create().get().fileStates)).toEqual(['g:1', 'g:2'])
})

test.each([
  { name: 'tower.PNG', opened: 1 },
  { name: 'tower.png.exe', opened: 0 },
  { name: 'page.svg', opened: 0 },
  { name: 'png', opened: 0 },
])('$name is opened $opened times, else shown in its folder', async ({ name, opened }) => {
  const path = `/downloads/${name}`
  const stored = { 'g:1': { status: 'done', name, path } }
  localStorage.setItem('qem.im.fileStates', JSON.stringify(stored))
  stubPlatform({}, host)
  await create().openFile('g', 1, 'picture.png')
  expect(host.openLocalFile).toHaveBeenCalledTimes(opened)
  expect(host.revealLocalPath).toHaveBeenCalledTimes(1 - opened)
})

test('a file that was moved away is downloaded again', async () => {
  stubPlatform({ im_file_get: sendUpTo(content.length) }, host)
  const downloads = create()
  await downloads.downloadFile('g', 1, 'Plan')
  host.revealLocalPath.mockResolvedValueOnce({ success: false })
  await downloads.revealFile('g', 1, 'Plan')
  expect(host.saveImFileStart).toHaveBeenCalledTimes(2)
})
