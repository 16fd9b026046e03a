import { expect, test } from 'vitest'
import { programCommand } from './programCommand'

const env = { npm_node_execpath: 'C:\\node.exe' }

test.each([
  ['linux', '/out/dev/qem', ['/out/dev/qem', ['serve']]],
  ['win32', 'C:\\out\\dev\\qem', ['C:\\node.exe', ['C:\\out\\dev\\qem', 'serve']]],
  ['win32', 'C:\\Qem\\bin\\QEM.EXE', ['C:\\Qem\\bin\\QEM.EXE', ['serve']]],
] as const)('on %s the system can start %s', (platform, program, expected) => {
  expect(programCommand(program, ['serve'], platform, env)).toEqual(expected)
})
