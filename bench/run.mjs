// `npm run bench`: measures parts of the page in a Chromium, then the whole application, and prints
// how costs compare. Each measurement is a module that returns lines to print; `npm run bench --
// <name>` runs one.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath, pathToFileURL } from 'node:url'
import { ensureChromium } from '../scripts/chromium.mjs'
import { ensurePackages } from '../scripts/setup.mjs'
import { measureChats } from './application/chats.mjs'
import { measureMemory } from './application/memory.mjs'
import { measureStart } from './application/start.mjs'
import { measureTyping } from './application/typing.mjs'
import { measureBlocks } from './blocks/measure.mjs'
import { measureOpening } from './opening/measure.mjs'
import { measureStreaming } from './streaming/measure.mjs'

/** Measurements that run on the page built from the folder of the same name. */
const ofPages = { streaming: measureStreaming, blocks: measureBlocks, opening: measureOpening }
/** Measurements that start the whole application. */
const ofApplication = {
  chats: measureChats,
  memory: measureMemory,
  typing: measureTyping,
  start: measureStart,
}

ensurePackages()
const executablePath = ensureChromium()
const { chromium } = await import('playwright-core')
const { build } = await import('vite')
const wanted = process.argv.slice(2)
const isWanted = ([name]) => !wanted[0] || wanted.includes(name)

const outDir = mkdtempSync(join(tmpdir(), 'qem-bench-'))
const browser = await chromium.launch({
  executablePath,
  args: ['--allow-file-access-from-files', '--disable-frame-rate-limit', '--disable-gpu-vsync'],
  chromiumSandbox: process.getuid?.() !== 0,
})
try {
  for (const [name, measure] of Object.entries(ofPages).filter(isWanted)) {
    const folder = join(outDir, name)
    await build({
      configFile: fileURLToPath(new URL('../page/vite.config.ts', import.meta.url)),
      root: fileURLToPath(new URL(name, import.meta.url)),
      logLevel: 'warn',
      build: { outDir: folder, emptyOutDir: true },
    })
    const page = await browser.newPage({ viewport: { width: 900, height: 900 } })
    // Without this race, an error in the page would leave the measurement waiting forever.
    const failure = new Promise((_resolve, reject) => page.once('pageerror', reject))
    await page.goto(pathToFileURL(join(folder, 'index.html')).href)
    for (const line of await Promise.race([measure(page), failure])) console.log(line)
    await page.close()
  }
} finally {
  await browser.close()
  rmSync(outDir, { recursive: true, force: true })
}

for (const [, measure] of Object.entries(ofApplication).filter(isWanted)) {
  for (const line of await measure()) console.log(line)
}
