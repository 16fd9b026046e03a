/*
 * Checks in the running application that screens pass axe-core, that switches stay readable with
 * forced colours and that the keyboard focus survives when controls vanish. The tests share one
 * window and run in order, so each begins by opening the route it needs and has to undo what it
 * emulates.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { AxeResults } from 'axe-core'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { composerOf, sendMessage } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

/**
 * Read as text because it has to run inside the page, not in the test.
 */
const axe = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

let qem: Qem
let page: Page

beforeAll(async () => {
  qem = await launchQem()
  page = await qem.firstPage()
  await composerOf(page).waitFor()
  // Contrasts are too low while a screen fades in.
  await page.emulateMedia({ reducedMotion: 'reduce' })
})
afterAll(() => qem.quit())

/** What axe-core calls serious or worse. The red of the buttons that delete is the theme's. */
async function findFaults(): Promise<string[]> {
  // Defines the global axe that the next call uses.
  await page.evaluate(axe)
  const results = await page.evaluate<AxeResults>(
    'axe.run({ exclude: [".bg-background-danger"] }, { resultTypes: ["violations"] })',
  )
  // Gives one line per affected element, so a failed comparison shows the rule and the HTML.
  return results.violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
}

/**
 * Changes only the hash, so the page moves to another screen without loading again.
 */
const open = (route: string) =>
  page.evaluate((hash) => {
    location.hash = hash
  }, route)

test('every screen can be read, names its window and has the focus', async () => {
  // Fills the chat first, so that the check covers messages and tool calls instead of an empty
  // screen.
  await sendMessage(page, 'parallel tools')
  await page.getByRole('button', { name: 'Regenerate' }).waitFor()
  for (const name of ['You', 'Qem'])
    await page.getByRole('heading', { name, exact: true }).first().waitFor()
  expect(await findFaults()).toEqual([])

  const screens = {
    sessions: 'Chat history',
    schedules: 'Scheduler',
    recipes: 'Recipes',
    skills: 'Skills',
    tools: 'Tools',
    extensions: 'Extensions',
    apps: 'Apps',
    permission: 'Permission Rules',
    wechat: 'WeChat',
    settings: 'Models',
    'configure-providers': 'Provider Configuration Settings',
    about: 'About',
    account: 'Account',
  }
  for (const [route, title] of Object.entries(screens)) {
    await open(`#/${route}`)
    await page.getByRole('heading', { level: 1, name: title, exact: true }).waitFor()
    await expect.poll(() => page.title()).toBe(`${title} – Qem`)
    // The focus has to be inside main and not within a hidden part, such as a screen kept in the
    // background.
    await expect
      .poll(() => page.evaluate(() => document.activeElement?.matches('main :not([hidden] *)')))
      .toBe(true)
    // The route is the message of a failure, which would otherwise not tell the screen.
    expect(await findFaults(), route).toEqual([])
  }
})

test('with the colours of a contrast theme switches tell whether they are on', async () => {
  await open('#/sessions')
  const toggle = page.getByRole('switch', { name: 'Include ACP sessions' })
  const lookOf = () => toggle.evaluate((element) => getComputedStyle(element).backgroundColor)
  await page.emulateMedia({ forcedColors: 'active' })
  const before = await lookOf()
  await toggle.click()
  // Forced colours replace the page's own, so the two states must still differ in the computed
  // background.
  await expect.poll(lookOf).not.toBe(before)
  // The next test uses the same page.
  await page.emulateMedia({ forcedColors: 'none' })
})

test('the keyboard keeps its place when the control that was used goes away', async () => {
  await open('#/')
  await page.getByRole('heading', { name: /^Good / }).waitFor()
  await sendMessage(page, 'hold')
  // This button shows that a turn is running, so the three texts that follow wait in the queue.
  await page.getByRole('button', { name: 'Stop', exact: true }).waitFor()
  for (const text of ['one', 'two', 'three']) await sendMessage(page, text)

  // Names the focused element by its label, or by its text if it has none.
  const focused = () =>
    page.evaluate(() => document.activeElement?.ariaLabel ?? document.activeElement?.textContent)
  await page.getByRole('button', { name: 'Message Queue' }).press('Enter')
  await expect.poll(focused).toBe('Collapse queue')
  const second = page.getByRole('listitem').filter({ hasText: 'two' })
  await second.getByRole('button', { name: 'two' }).press('Enter')
  // Enter opened the message for editing. Escape closes the editor, and the focus must return to
  // the button that opened it.
  await page.keyboard.press('Escape')
  await expect.poll(focused).toBe('two')
  await second.getByRole('button', { name: 'Remove this message' }).press('Enter')
  // The button vanished with its message, so the focus moves to a control of a remaining one.
  await expect.poll(focused).toBe('Drag messages to reorder priority')

  // A screen reader clicks without a pointer.
  await page
    .getByRole('button', { name: 'Remove this message' })
    .first()
    .evaluate((button) => {
      // Moves the focus away from the drag handle, so that the same expectation below can't pass
      // by itself.
      button.focus()
      // The detail of 1 looks like a mouse click, but no pointer event comes before it.
      button.dispatchEvent(new MouseEvent('click', { detail: 1, bubbles: true }))
    })
  await expect.poll(focused).toBe('Drag messages to reorder priority')

  // After a click the next key belongs to the text box, not to a button nearby.
  await composerOf(page).fill('four')
  // Playwright moves a real pointer here, unlike the dispatched event above. This removes the last
  // of the three messages.
  await page.getByRole('button', { name: 'Remove this message' }).first().click()
  await expect.poll(() => composerOf(page).evaluate((box) => box.matches(':focus'))).toBe(true)
})
