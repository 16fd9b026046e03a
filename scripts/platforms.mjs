// `npm run platforms`: serves the stand-ins for the platforms' servers.
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { ensurePackages } from './setup.mjs'

ensurePackages()
const { build } = await import('./build.mjs')
await import(pathToFileURL(join(await build(), 'dev', 'platforms.cjs')).href)
