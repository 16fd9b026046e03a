import { expect, test } from 'vitest'
import { createReload } from './reload'

test('a stale response is not applied', async () => {
  const waiting: ((value: string) => void)[] = []
  const applied: string[] = []
  const reload = createReload(
    () => new Promise<string>((resolve) => waiting.push(resolve)),
    (value) => applied.push(value),
  )
  const older = reload()
  const newer = reload()
  waiting[1]?.('new')
  await newer
  waiting[0]?.('old')
  expect(await older).toBe('old')
  expect(applied).toEqual(['new'])
})
