import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { testFolder } from '../testFolder'
import { replaceFile } from './replaceFile'

test('two simultaneous writes leave one complete text and no other file', async () => {
  const folder = testFolder()
  const path = join(folder, 'catalogue.json')
  const texts = ['a'.repeat(5_000_000), 'b'.repeat(50)]
  await Promise.all(texts.map((text) => replaceFile(path, text)))
  expect(texts).toContain(readFileSync(path, 'utf8'))
  expect(readdirSync(folder)).toEqual(['catalogue.json'])
})
