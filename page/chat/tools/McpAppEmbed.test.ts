import { expect, test } from 'vitest'
import { getMcpAppInfo } from './McpAppEmbed'

const ui = { resourceUri: 'ui://clock' }
test.each([
  [{ ui, extensionName: 'time', toolName: 'time__show' }, 'show'],
  [{ ui, extensionName: 'time', toolName: 'time__show', toolNameIsActual: true }, 'time__show'],
  [{ ui, extensionName: 'time', toolName: 'show' }, 'show'],
  [{ ui, extensionName: 'time', toolName: 'time__' }, undefined],
  [{ ui, toolName: 'show' }, undefined],
  [undefined, undefined],
])('%j names the tool %s', (_meta, toolName) => {
  expect(getMcpAppInfo(_meta)?.toolName).toBe(toolName)
})
