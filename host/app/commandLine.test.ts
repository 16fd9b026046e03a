import { expect, test } from 'vitest'
import { countCrashRestarts, crashRestartArguments, startDirectory } from './commandLine'

const fromTerminal = { attached: true, cwd: '/home/ann/project' }

test.each([
  ['the named folder', ['--dir', '/srv/data', '--dir', '/other'], fromTerminal, '/srv/data'],
  [
    'a relative one from where the user stands',
    ['--dir', 'sub'],
    fromTerminal,
    '/home/ann/project/sub',
  ],
  ['the terminal’s folder', ['--dir'], fromTerminal, '/home/ann/project'],
  ['nothing at the root', [], { attached: true, cwd: '/' }, undefined],
  ['nothing without a terminal', [], { attached: false, cwd: '/home/ann' }, undefined],
])('the first window works in %s', (_case, args, terminal, expected) => {
  expect(startDirectory(args, terminal)).toBe(expected)
})

test('a crash restart counts on, keeps the other arguments and never hides', () => {
  const args = ['app', '--hidden', '--qem-crash-restart=x', '--qem-crash-restart=2', '--dir', '/a']
  expect(countCrashRestarts(args)).toBe(2)
  const next = crashRestartArguments(args, 3)
  expect(next).toEqual(['app', '--dir', '/a', '--qem-crash-restart=3'])
  expect(countCrashRestarts(next)).toBe(3)
})
