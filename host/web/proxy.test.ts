import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { session } from 'electron'
import { expect, onTestFinished, test } from 'vitest'
import { recordingLogger } from '../backend/testBackend'
import { callServer } from './callServer'
import { configureProxyFromEnv, readProxy } from './proxy'

test.each([
  ['http://proxy:8080/', 'http://proxy:8080'],
  ['proxy:8080', 'http://proxy:8080'],
  ['https://proxy.example/', 'https://proxy.example'],
  ['socks5h://[::1]:1080', 'socks5://[::1]:1080'],
  ['socks4a://proxy:1080/', 'socks4://proxy:1080'],
])('the proxy %s is converted for browsing sessions', (address, proxyRules) => {
  expect(readProxy({ http_proxy: address })).toMatchObject({ proxyRules, login: undefined })
})

test('hosts without a proxy include their subdomains', () => {
  const hosts = 'corp.example, .lan,10.0.0.0/8,*'
  expect(readProxy({ HTTPS_PROXY: 'proxy:1', NO_PROXY: hosts })?.proxyBypassRules).toBe(
    'corp.example,.corp.example,.lan,10.0.0.0/8,*',
  )
})

test('a proxy that asks for credentials gets those from its address once', async () => {
  const logins: (string | undefined)[] = []
  const proxy = createServer(({ headers }, response) => {
    logins.push(headers['proxy-authorization'])
    const isKnown = headers['proxy-authorization'] === `Basic ${btoa('ann:p@ss')}`
    response
      .writeHead(isKnown ? 200 : 407, { 'proxy-authenticate': 'Basic realm="x"' })
      .end('hello')
  })
  await new Promise<void>((resolve) => proxy.listen(0, '127.0.0.1', resolve))
  onTestFinished(async () => {
    proxy.close()
    await session.defaultSession.setProxy({})
  })
  const { port } = proxy.address() as AddressInfo
  const ask = async (login: string) => {
    const env = { http_proxy: `http://${login}@127.0.0.1:${port}/` }
    await configureProxyFromEnv([session.defaultSession], env, recordingLogger())
    return (await callServer('http://some.example/')).status
  }
  expect(await ask('ann:p%40ss')).toBe(200)
  expect(await ask('ann:wrong')).toBe(407)
  expect(logins).toHaveLength(4)
})
