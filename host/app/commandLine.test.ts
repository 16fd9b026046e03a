import { expect, test } from 'vitest'
import {
  countCrashRestarts,
  restartArguments,
  secondStartArguments,
  startDirectory,
} from './commandLine'

const fromTerminal = { attached: true, cwd: '/home/ann/project' }

test.each([
  ['the named folder', ['--dir', '/srv/data', '--dir', '/other'], fromTerminal, '/srv/data'],
  ['a relative folder in the terminal’s', ['--dir', 'sub'], fromTerminal, '/home/ann/project/sub'],
  ['the terminal’s folder', ['--dir'], fromTerminal, '/home/ann/project'],
  ['nothing at the root', [], { attached: true, cwd: '/' }, undefined],
  ['nothing without a terminal', [], { attached: false, cwd: '/home/ann' }, undefined],
])('the first window works in %s', (_case, args, terminal, expected) => {
  expect(startDirectory(args, terminal)).toBe(expected)
})

test('a second instance keeps its folder, even if the runtime reorders its arguments', () => {
  const args = ['--dir', '--hidden', 'app', 'sub']
  const kept = secondStartArguments(args, '/home/ann/sub')
  expect(startDirectory(kept, fromTerminal)).toBe('/home/ann/sub')
  expect(secondStartArguments(['app'], undefined)).toEqual(['app'])
})

test('a restart drops --hidden and links, and counts only crashes', () => {
  const counts = ['--qem-crash-restart=x', '--qem-crash-restart=2']
  const args = ['app', '--hidden', ...counts, '--dir', '/a', 'qem://recipe?config=eyJ9']
  expect(countCrashRestarts(args)).toBe(2)
  expect(restartArguments(args)).toEqual(['app', '--dir', '/a'])
  const next = restartArguments(args, 3)
  expect(next).toEqual(['app', '--dir', '/a', '--qem-crash-restart=3'])
  expect(countCrashRestarts(next)).toBe(3)
})
