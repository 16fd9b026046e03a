import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { listFiles } from './plainFiles'

test('of a folder with too many files it lists the first ones', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'qem-'))
  for (const name of ['c.md', 'a.md', 'd.md', 'b.md', 'a.ts']) writeFileSync(join(folder, name), '')
  expect(await listFiles(folder, '.md', 2)).toEqual(['a.md', 'b.md'])
  expect(await listFiles(folder, '.md', 4)).toHaveLength(4)
  rmSync(folder, { recursive: true })
})
