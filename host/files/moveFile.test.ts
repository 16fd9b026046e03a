import { expect, test, vi } from 'vitest'
import { moveFile } from './moveFile'

const locked = (code: string) => Object.assign(new Error(code), { code })

test.each([
  { platform: 'win32', code: 'EPERM', succeeds: true },
  { platform: 'win32', code: 'EBUSY', succeeds: true },
  { platform: 'win32', code: 'ENOENT', succeeds: false },
  { platform: 'linux', code: 'EPERM', succeeds: false },
] as const)(
  '$platform: a file that is $code for a moment',
  async ({ platform, code, succeeds }) => {
    const move = vi.fn(async () => {}).mockRejectedValueOnce(locked(code))
    const moved = moveFile('a', 'b', { platform, move })
    await (succeeds ? moved : expect(moved).rejects.toThrow(code))
    expect(move).toHaveBeenCalledTimes(succeeds ? 2 : 1)
  },
)
