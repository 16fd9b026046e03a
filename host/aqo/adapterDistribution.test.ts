import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { fetchAdapterManifest, isAdapterAvailable } from './adapterDistribution'

async function serve(manifest: string): Promise<string> {
  const server = createServer((request, response) => {
    if (request.url === '/mcp/dist/manifest.json') response.end(manifest)
    else if (request.url === '/mcp/dist/hox-mcp-1.2.3.tgz') {
      response.writeHead(302, { Location: 'https://files.test/hox-mcp-1.2.3.tgz' }).end()
    } else response.writeHead(request.url === '/mcp/dist/aqo-mcp-1.2.3.tgz' ? 200 : 404).end()
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  onTestFinished(() => void server.close())
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`
}

test('the manifest is loaded from the root of the server, whatever path the address has', async () => {
  const server = await serve('{"aqoMcp":"1.2.3"}')
  expect(await fetchAdapterManifest(`${server}/some/page`)).toEqual({ aqoMcp: '1.2.3' })
  await expect(fetchAdapterManifest('file:///etc/hosts')).rejects.toThrow('invalid server URL')
})

test.each(['no JSON', '', JSON.stringify('x'.repeat(65_536))])(
  'an invalid manifest gives null: %.10s',
  async (text) => {
    expect(await fetchAdapterManifest(await serve(text))).toBeNull()
  },
)

test('only addresses of adapter packages are requested', async () => {
  const dist = `${await serve('')}/mcp/dist`
  expect(await isAdapterAvailable(`${dist}/aqo-mcp-1.2.3.tgz`)).toBe(true)
  expect(await isAdapterAvailable(`${dist}/hox-mcp-1.2.3.tgz`)).toBe(true)
  expect(await isAdapterAvailable(`${dist}/aqo-mcp-9.9.9.tgz`)).toBe(false)
  expect(await isAdapterAvailable(`${dist}/manifest.json`)).toBe(false)
})
