import { setTimeout as delay } from 'node:timers/promises'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { checkFolders } from './checkFolder'

vi.mock('node:timers/promises', { spy: true })

test('a drive that does not answer hides no folder on another one', async () => {
  vi.mocked(delay)
    .mockResolvedValueOnce('silent') // For both folders at once
    .mockReturnValueOnce(new Promise(() => {}))
    .mockResolvedValueOnce('silent')
  expect(await checkFolders([testFolder(), testFolder()], 1)).toEqual(['folder', 'silent'])
})
