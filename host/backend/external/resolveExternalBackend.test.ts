import { expect, test } from 'vitest'
import { resolveExternalBackend } from './resolveExternalBackend'

const site = { enabled: true, url: 'https://site.test', secret: '', workingDir: '/workspace' }

test('the environment overrides the settings, except for the working directory', () => {
  const env = { QEM_EXTERNAL_BACKEND: '1', QEM_SERVER__SECRET_KEY: 'key' }
  const expected = { source: 'env', secret: 'key', workingDir: '/workspace' }
  const resolve = (more: NodeJS.ProcessEnv) =>
    resolveExternalBackend({ externalQemd: site }, { ...env, ...more })
  expect(resolve({})).toEqual({ ...expected, url: 'http://127.0.0.1:3000' })
  expect(resolve({ QEM_PORT: '4100', QEM_EXTERNAL_BACKEND_URL: ' ' })?.url).toBe(
    'http://127.0.0.1:4100',
  )
  expect(resolve({ QEM_EXTERNAL_BACKEND_URL: ' https://b.test ' })?.url).toBe('https://b.test')
  expect(() => resolve({ QEM_SERVER__SECRET_KEY: '' })).toThrow(
    'QEM_SERVER__SECRET_KEY must be set',
  )
})

test('the settings only count when switched on and complete', () => {
  const resolve = (change: object) =>
    resolveExternalBackend({ externalQemd: { ...site, ...change } }, {})
  expect(resolve({})).toMatchObject({ source: 'settings', url: 'https://site.test' })
  expect(resolve({ enabled: false })).toBeUndefined()
  expect(resolve({ url: '' })).toBeUndefined()
})
