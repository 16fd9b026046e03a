import { expect, test } from 'vitest'
import { classifyExtensionError } from './extensionErrors'

test.each([
  [
    'HTTP 502 from https://tools.example:8443/mcp',
    { kind: 'server', status: 502, host: 'tools.example:8443' },
  ],
  ['HTTP 401 after a timeout', { kind: 'auth', status: 401 }],
  ['server said Unauthorized (HTTP 407)', { kind: 'auth', status: 407 }],
  ['403 Forbidden: HTTP 403', { kind: 'auth', status: 403 }],
  ['dial 10.0.0.7:9000: i/o timeout', { kind: 'timeout', host: '10.0.0.7:9000' }],
  [
    'Error sending request for url (http://db.example/a "x")',
    { kind: 'unreachable', host: 'db.example' },
  ],
  ['spawn uvx ENOENT', { kind: 'missing' }],
  ['Something else', {}],
])('%s', (text, expected) => {
  expect(classifyExtensionError(text)).toEqual(expected)
})
