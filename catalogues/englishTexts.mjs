import { spawnSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const formatjs = join(
  dirname(createRequire(import.meta.url).resolve('@formatjs/cli/package.json')),
  'bin',
  'formatjs',
)

/**
 * Extracts the English texts from the code as a catalogue, without line breaks and with plurals
 * around whole sentences.
 */
function extractFromCode({ skipsFaultyFiles }) {
  const folder = mkdtempSync(join(tmpdir(), 'qem-texts-'))
  const file = join(folder, 'en.json')
  try {
    const found = ['page/**/*.ts', 'page/**/*.tsx', '--ignore', 'page/**/*.test.*']
    const form = ['--flatten', '--format', 'simple', '--out-file', file]
    if (!skipsFaultyFiles) form.push('--throws')
    const args = [formatjs, 'extract', ...found, ...form]
    const { status, stderr } = spawnSync(process.execPath, args, { cwd: root, encoding: 'utf8' })
    if (status !== 0) throw new Error(`The texts can't be read out of the code: ${stderr}`)
    return JSON.parse(readFileSync(file, 'utf8'))
  } finally {
    rmSync(folder, { recursive: true, force: true })
  }
}

/**
 * Returns every message id with its English text, also of those that no screen shows
 * (`unshown.json`). Builds skip files with syntax errors here, since the bundler reports those by
 * file and line.
 */
export function readEnglishTexts({ skipsFaultyFiles = false } = {}) {
  const unshown = JSON.parse(readFileSync(join(root, 'catalogues', 'unshown.json'), 'utf8'))
  return { ...unshown, ...extractFromCode({ skipsFaultyFiles }) }
}
