import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { listFiles } from './folders'

test('a limited list of a large folder contains the first files', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'qem-'))
  for (const name of ['c.md', 'a.md', 'd.md', 'b.md', 'a.ts']) writeFileSync(join(folder, name), '')
  expect(await listFiles(folder, '.md', 2)).toEqual(['a.md', 'b.md'])
  expect(await listFiles(folder, '.md', 4)).toHaveLength(4)
  rmSync(folder, { recursive: true })
})
