import { afterAll, describe, expect, test, vi } from 'vitest'
import { joinCommandLine, parseCommandLine, splitCommandLine } from './commandLine'

afterAll(() => vi.unstubAllGlobals())

test.each([
  [false, `npx -y  'my server'`, ['npx', '-y', 'my server']],
  [true, `npx -y  'my server'`, ['npx', '-y', `'my`, `server'`]],
  [false, String.raw`a\ b "c \" \$d \n" '\'`, ['a b', String.raw`c " $d \n`, '\\']],
  [false, `a'b c'"d e"f`, ['ab cd ef']],
  [false, `"" ''  x`, ['', '', 'x']],
  [false, `say "the rest \\`, ['say', 'the rest \\']],
  [true, String.raw`a\\\"b`, [String.raw`a\"b`]],
  [true, String.raw`"a b\\" C:\dir\x`, ['a b\\', String.raw`C:\dir\x`]],
  [true, `say "the rest`, ['say', 'the rest']],
  [true, ' \t ', []],
])('with Windows quoting %s, %s is split into words', (windows, line, words) => {
  expect(splitCommandLine(line, windows)).toEqual(words)
})

const hardToQuote = [
  '',
  ' ',
  `it's`,
  'a"b',
  String.raw`a\"b`,
  'ends\\',
  String.raw`two words\\`,
  '$HOME',
]

describe.each([
  ['linux', `npx 'it'"'"'s' '' -y`, `'/my tools/x' a`],
  ['win32', `npx it's "" -y`, `"/my tools/x" a`],
])('on %s', (platform, line, program) => {
  test('program and arguments survive being joined and parsed again', () => {
    vi.stubGlobal('hostBridge', { platform })
    expect(joinCommandLine('npx', [`it's`, '', '-y'])).toBe(line)
    expect(joinCommandLine('/my tools/x', ['a'])).toBe(program)
    expect(parseCommandLine(joinCommandLine('run it', hardToQuote))).toEqual({
      cmd: 'run it',
      args: hardToQuote,
    })
  })
})
