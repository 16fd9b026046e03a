import { expect, test } from 'vitest'
import { findReferencedVersions, rewireAdapterConfig } from './configReferences'

const newest = { pkg: 'aqo-mcp', version: '1.5.0' }

test.each([
  [
    '- "/data/mcp/aqo-mcp/1.2.0/package/server.js"',
    '- "/data/mcp/aqo-mcp/1.5.0/package/server.js"',
  ],
  // In double quotes a single "\" would start an escape sequence.
  [
    String.raw`  - "\\data\\mcp\\aqo-mcp\\1.2.0\\package\\server.js"`,
    String.raw`  - "\\data\\mcp\\aqo-mcp\\1.5.0\\package\\server.js"`,
  ],
  [
    '- /data/mcp/aqo-mcp/1.2.0/package/server.js\r',
    '- /data/mcp/aqo-mcp/1.5.0/package/server.js\r',
  ],
  ['- /data/mcp/hox-mcp/1.2.0/package/server.js', undefined],
  ['- /other/mcp/aqo-mcp/1.2.0/package/server.js', undefined],
  ['- /data/mcp/aqo-mcp/1.2.0/package/server.js --verbose', undefined],
  ['- /data/mcp/aqo-mcp/1.5.0/package/server.js', undefined],
])('%j becomes %j', (line, rewired = line) => {
  const config = (text: string) => `extensions:\n${text}\nother: 1`
  expect(rewireAdapterConfig(config(line), '/data', newest).text).toBe(config(rewired))
})

test('a version counts as used wherever the text mentions it', () => {
  const text = `args: [/a/aqo-mcp/1.2.0/package/server.js, 'C:\\b\\aqo-mcp\\1.10.0\\x']
  - /a/aqo-mcp/1.2.0/package/server.js
  - /a/my-aqo-mcp/1.3.0/package/server.js
  - /a/hox-mcp/1.4.0/package/server.js`
  expect(findReferencedVersions(text, 'aqo-mcp')).toEqual(['1.2.0', '1.10.0'])
})
