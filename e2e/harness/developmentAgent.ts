import { execFileSync } from 'node:child_process'
import { join } from 'node:path'

/** The path of the `qem` program that a development start uses, built when `npm test` has not. */
export function developmentAgent(): string {
  const build = () => execFileSync(process.execPath, ['scripts/build.mjs'], { encoding: 'utf8' })
  const folder = process.env.QEM_BUILD ?? build().trim().split('\n').at(-1) ?? ''
  return join(folder, 'dev', 'qem')
}
