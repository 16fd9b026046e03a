import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../testPlatform'
import { createPreviews } from './previews'

afterEach(() => vi.unstubAllGlobals())

test('a visible picture stays in memory when others need room', async () => {
  stubPlatform({ im_file_get: () => ({ content_b64: btoa('picture') }) })
  const previews = createPreviews('two pictures'.length)
  const load = async (seq: number) => {
    const release = previews.ensurePreview('g', seq, 'image/png', 0)
    await vi.waitFor(() => expect(previews.get().previews).toHaveProperty(`g:${seq}`))
    return release
  }
  await load(1)
  const release = await load(2)
  release()
  await load(3)
  expect(Object.keys(previews.get().previews)).toEqual(['g:1', 'g:3'])
})
