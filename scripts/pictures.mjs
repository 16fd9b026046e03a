// `npm run pictures`: takes the pictures in the README anew, in light and dark, from a window in which
// the development agent plays `docs/scene.yaml`.
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { ensureChromium } from './chromium.mjs'
import { ensurePackages } from './setup.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
const size = { width: 1280, height: 800 }
const titles = [
  'Offer for the harbour office',
  'Minutes of the site meeting',
  'Clean up the photo folder',
]
const questions = ['Which supplier was late this quarter?', 'Add a chart of that to the report']

ensurePackages()
process.env.QEM_CHROMIUM = ensureChromium()
const { build } = await import('./build.mjs')
process.env.QEM_BUILD = await build()
const { runnerImport } = await import('vite')
const load = async (file) =>
  (await runnerImport(join(root, 'e2e/harness', file), { configFile: false })).module
const { launchQem } = await load('launchQem.ts')
const { storeSessions } = await load('storedSessions.ts')

const folder = mkdtempSync(join(tmpdir(), 'qem-pictures-'))
// The sidebar shows the names of both folders.
const home = join(folder, 'Harbour office')
const dir = join(home, 'Suppliers')
mkdirSync(dir, { recursive: true })
const at = new Date(Date.now() - 3_600_000)
storeSessions(
  home,
  titles.map((title, index) => ({ id: `chat-${index}`, title, at })),
)
const qem = await launchQem({
  home,
  args: ['--dir', dir],
  env: { QEM_SCENARIO: join(root, 'docs/scene.yaml'), QEM_LOCALE: 'en' },
})
try {
  const page = await qem.firstPage()
  const devTools = await page.context().newCDPSession(page)
  const metrics = { ...size, deviceScaleFactor: 2, mobile: false }
  await devTools.send('Emulation.setDeviceMetricsOverride', metrics)
  const textBox = page.getByTestId('chat-input').filter({ visible: true })
  for (const question of questions) {
    await textBox.fill(question)
    await textBox.press('Enter')
    await page
      .getByRole('button', { name: question === questions[1] ? 'Allow Once' : 'Regenerate' })
      .last()
      .waitFor()
  }
  for (const theme of ['light', 'dark']) {
    await page.evaluate((id) => {
      hostBridge.emit('theme-changed', { mode: id, useSystemTheme: false, theme: id })
    }, theme)
    // Colours fade from one theme to the other.
    await page.waitForTimeout(1500)
    const { data } = await devTools.send('Page.captureScreenshot', { format: 'webp', quality: 85 })
    writeFileSync(join(root, 'docs', `window-${theme}.webp`), Buffer.from(data, 'base64'))
  }
} finally {
  await qem.quit()
  rmSync(folder, { recursive: true, force: true })
}
process.exit(0)
