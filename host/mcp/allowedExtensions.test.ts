import { net } from 'electron'
import { expect, test, vi } from 'vitest'
import { fetchAllowedExtensions } from './allowedExtensions'

const address = 'https://lists.example/allowed.yaml'

function answer(body: string, init?: ResponseInit) {
  vi.spyOn(net, 'fetch').mockResolvedValueOnce(new Response(body, init))
}

test('the commands of the list, or none where no list is configured', async () => {
  answer('extensions:\n  - command: npx -y weather\n    id: weather\n  - command: uvx\n')
  expect(await fetchAllowedExtensions(address)).toEqual(['npx -y weather', 'uvx'])
  answer('extensions: []')
  expect(await fetchAllowedExtensions(address)).toEqual([])
  expect(await fetchAllowedExtensions('')).toEqual([])
})

// An empty answer would allow every extension.
test.each(['', 'allowed:\n  - command: uvx', 'extensions:\n  - cmd: uvx', 'extensions: [}'])(
  'a document of the wrong form is no empty list: %j',
  async (document) => {
    answer(document)
    await expect(fetchAllowedExtensions(address)).rejects.toThrow()
  },
)

test('a server that refuses the list is named with its answer', async () => {
  answer('', { status: 403, statusText: 'Forbidden' })
  await expect(fetchAllowedExtensions(address)).rejects.toThrow(
    'Failed to fetch allowed extensions: 403 Forbidden',
  )
})
