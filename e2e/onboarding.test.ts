/*
 * Drives a launched application through its windows and checks what a user sees when setting up a
 * provider or losing the backend. The first test starts from an empty configuration, enters a
 * wrong key and then a usable one, and afterwards searches the disk and the log for that key. The
 * other two break the connection in different ways: one closes WebSockets inside the page, the
 * other stops a real agent and starts another in its place. Waits for visible text pace the steps,
 * since page and backend work asynchronously.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { secret as siteSecret, startAgent } from '../dev/agent/testAgent'
import { pickFreeLoopbackPort } from '../host/backend/freePort'
import { launchQem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'

/**
 * Gives each caller a folder of its own and registers it with cleanUpLater straight away, so a
 * test that fails halfway has still registered it.
 */
const newFolder = () => {
  const folder = mkdtempSync(join(tmpdir(), 'qem-'))
  cleanUpLater({ folder })
  return folder
}

/** Creates an empty configuration, as of a backend that nobody has set up yet. */
function newConfiguration(): string {
  const folder = newFolder()
  mkdirSync(join(folder, 'config'))
  writeFileSync(join(folder, 'config', 'config.yaml'), '')
  return folder
}

const composer = (page: Page) => page.getByRole('textbox')

/** Runs in the page: clicks a button as soon as it appears. */
function pressAtOnce(label: string) {
  // Reacts to added or removed nodes, so it has to be installed before the button appears. The
  // label must equal the button's whole text.
  new MutationObserver((_, observer) => {
    const buttons = [...document.querySelectorAll('button')]
    const button = buttons.find(({ textContent }) => textContent === label)
    // Stops observing before the click, because the click itself can change the page and would
    // otherwise set off another one.
    if (button) observer.disconnect()
    button?.click()
  }).observe(document.body, { childList: true, subtree: true })
}

/** Paths of the files in a folder that contain the text. */
const filesWith = (text: string, folder: string) =>
  readdirSync(folder, { withFileTypes: true, recursive: true })
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name))
    .filter((path) => readFileSync(path).includes(text))

test('a new user connects a provider by keyboard, and its key stays with the backend', async () => {
  const key = 'sk-a-key-that-nobody-else-sees'
  const data = newConfiguration()
  const qem = await launchQem({ env: { QEM_PATH_ROOT: data } })
  const page = await qem.firstPage()
  await page.getByRole('heading', { name: 'Welcome to qem' }).waitFor()
  await page.getByRole('button', { name: 'Connect to a Provider' }).press('Enter')
  await page.keyboard.type('open ai')
  // The providers are still being loaded.
  await page.getByRole('option', { name: 'OpenAI' }).first().waitFor()
  await page.keyboard.press('Enter')
  await page.getByLabel('OpenAI API Key').waitFor()
  // Nothing focuses the field here, so this also shows that the key field takes the focus when it
  // appears.
  await page.keyboard.type('sk-wrong')
  await page.keyboard.press('Enter')
  await page.getByText('Incorrect API key provided').waitFor()
  await page.getByLabel('OpenAI API Key').fill(key)
  // Installed before Enter submits the key, so that the click lands in the moment the button is
  // added, faster than a person could answer.
  await page.evaluate(pressAtOnce, 'Get Started')
  await page.keyboard.press('Enter')
  // A press that comes too soon to be an answer doesn't share usage data.
  await page.getByRole('checkbox', { name: 'Share anonymous usage data' }).press('Space')
  await page.getByRole('button', { name: 'Get Started' }).focus()
  // Presses Enter again on each poll, because a press that comes too early is ignored. The focus
  // was put on the button beforehand, and polling ends once the composer is visible.
  const isStarted = async () => {
    await page.keyboard.press('Enter')
    return composer(page).isVisible()
  }
  await expect.poll(isStarted).toBe(true)
  await page.getByText('gpt-4.1').waitFor()

  await page.reload()
  await composer(page).waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0)

  expect(await qem.quit()).toBe(0)
  // Comparing whole lists means that the key must be in secrets.json and that a second file
  // holding it fails the test as well.
  expect(filesWith(key, data)).toEqual([join(data, 'config', 'secrets.json')])
  expect(filesWith(key, qem.home)).toEqual([])
  expect(qem.log()).not.toContain(key)
})

test('the application appears once its backend can be reached after a retry', async () => {
  const qem = await launchQem()
  const page = await qem.firstPage()
  await composer(page).waitFor()
  let isUp = false
  // The handler reads isUp for each new socket, so changing the variable is enough to let later
  // attempts through. Sockets that were open before the route was set aren't affected, hence the
  // reload.
  await page.routeWebSocket(/\/acp/, (socket) => {
    if (isUp) socket.connectToServer()
    else socket.close()
  })
  await page.reload()
  await page.getByRole('heading', { name: 'Unable to connect to Qem server' }).waitFor()

  await page.getByRole('button', { name: 'Retry' }).press('Enter')
  // The backend stays unreachable for a while after Retry was pressed. Nothing presses it again,
  // so the page has to go on trying by itself.
  await page.waitForTimeout(1500)
  isUp = true
  await composer(page).waitFor()
  await page.getByText('scripted').waitFor()
  await qem.quit()
})

test('when a site is gone or rejects the secret, the user can sign in again or switch back', async () => {
  // The port is chosen here rather than by the agent, because the second agent must listen where
  // the saved settings point.
  const port = await pickFreeLoopbackPort()
  const site = await startAgent({ port })
  const home = newFolder()
  const settings = {
    externalQemd: {
      enabled: true,
      url: `http://${site.address}`,
      secret: siteSecret,
      workingDir: site.folder,
    },
  }
  // The settings have to be in the home folder before the launch, so that the first start already
  // uses the site.
  mkdirSync(join(home, '.config', 'Qem'), { recursive: true })
  writeFileSync(join(home, '.config', 'Qem', 'settings.json'), JSON.stringify(settings))
  const qem = await launchQem({ home })
  const page = await qem.firstPage()
  await composer(page).waitFor()

  await site.stop()
  await page.reload()
  await page.getByRole('heading', { name: 'Unable to connect to the HOX backend' }).waitFor()

  // Same address, different secret: the saved settings still hold siteSecret, so Retry now reaches
  // a server that refuses it.
  const env = { QEM_SERVER__SECRET_KEY: 'the next secret' }
  const siteWithNewSecret = await startAgent({ port, env })
  await page.getByRole('button', { name: 'Retry' }).click()
  const refusal = page.getByRole('heading', { name: 'HOX access token expired' })
  await refusal.waitFor()
  await page.getByRole('button', { name: 'Sign in to HOX again' }).click()
  await page.getByRole('heading', { name: 'HOX Account' }).waitFor()
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await refusal.waitFor()

  await qem.act('shortcut', 'Control+Alt+I')
  const launcher = await qem.waitForPage((page) => page.url().endsWith('#/launcher'))
  await launcher.getByRole('textbox').fill('Asked in vain')
  // A failure of the key press itself is ignored. What counts is that the text turns up after the
  // restart.
  await launcher.keyboard.press('Enter').catch(() => undefined)
  await page.waitForURL(/pair/)
  await page.getByRole('button', { name: 'Switch back to local backend and restart' }).click()
  // No local backend is needed while the site is in use, so a backend process is the sign that the
  // switch took effect.
  await qem.waitFor('the restart', () => qem.backendPids().length > 0)
  const restarted = await qem.firstPage()
  await restarted.getByText('Asked in vain').waitFor()
  await qem.quit()
  await siteWithNewSecret.stop()
})
