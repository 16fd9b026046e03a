import { expect, test } from 'vitest'
import type { SoundKind } from '../../bridge/records/system'
import { mayPlay, soundPlayer } from './soundPlayer'

test.each<[SoundKind, number, [SoundKind, number][], boolean]>([
  ['notify', 0, [], true],
  ['notify', 1499, [['notify', 0]], false],
  ['notify', 1500, [['notify', 0]], true],
  ['message', 399, [['notify', 0]], false],
  ['message', 400, [['notify', 0]], true],
  ['task-complete', 1, [['notify', 0]], true],
  [
    'notify',
    900,
    [
      ['task-complete', 0],
      ['message', 800],
    ],
    true,
  ],
  [
    'presence',
    900,
    [
      ['task-complete', 0],
      ['message', 800],
    ],
    false,
  ],
])('%s at %i ms after %j', (kind, now, played, expected) => {
  expect(mayPlay(kind, new Map(played), now)).toBe(expected)
})

test.each([
  ['darwin', '/usr/bin/afplay', "/Ann's/a.wav", true],
  ['win32', 'powershell.exe', "(New-Object Media.SoundPlayer '/Ann''s/a.wav').PlaySync()", false],
] as const)('on %s sounds are played by %s', (platform, program, lastArgument, detached) => {
  const player = soundPlayer("/Ann's/a.wav", platform)
  expect(player).toMatchObject({ program, detached })
  expect(player?.args.at(-1)).toBe(lastArgument)
})
