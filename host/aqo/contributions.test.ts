import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { useTestBackend } from '../backend/testBackend'
import { setContributeEnabled } from './contributions'

test('switching contributions on or off is passed on to the command-line tool', async () => {
  const folder = useTestBackend(`
    const file = require('node:path').join(__dirname, 'calls')
    require('node:fs').appendFileSync(file, process.argv.slice(2).join(' ') + '\\n')`)
  expect(await setContributeEnabled(false)).toEqual({ ok: true, enabled: false })
  expect(await setContributeEnabled(true)).toEqual({ ok: true, enabled: true })
  expect(readFileSync(join(folder, 'calls'), 'utf8').split('\n')).toMatchObject([
    'aqo contribute --disable --json',
    'aqo contribute --enable --json',
    '',
  ])
})
