/*
 * Opens recipes through links and checks when they ask the user, and how many sessions they
 * create. Both tests use the same data folder, so sessions and decisions on trust outlast a single
 * launch. Session files on disk are counted to tell whether a recipe has really started. The first
 * test repeats a link and then alters its prompt; the second types a parameter while the
 * connection is renewed.
 */
import { existsSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { encodeRecipe } from '../dev/agent/recipes/links'
import type { Recipe } from '../protocol/records/recipes'
import { answer, untilReady } from './harness/answer'
import { launchQem } from './harness/launchQem'

const dataFolder = mkdtempSync(join(tmpdir(), 'qem-data-'))
afterAll(() => rmSync(dataFolder, { recursive: true, force: true }))

const recipe = { version: '1.0.0', title: 'Greeter', description: 'Greets', prompt: 'Good morning' }
const link = `qem://recipe?config=${encodeRecipe(recipe)}`

/** Counts session records, since a session has no history before its first message. */
function countSessions(): number {
  const folder = join(dataFolder, 'sessions')
  // Before the first session the folder may not exist, and readdirSync would throw.
  if (!existsSync(folder)) return 0
  return readdirSync(folder).filter((name) => name.endsWith('.json')).length
}

test('a recipe from a link runs once the user trusts it; a changed one is asked about again', async () => {
  const qem = await launchQem({ args: [link], env: { QEM_PATH_ROOT: dataFolder } })
  const page = await qem.firstPage()
  await page.getByText('Greeter').waitFor()
  // Showing the question must not create a session yet.
  expect(countSessions()).toBe(0)
  await answer(page.getByRole('button', { name: 'Trust and Execute' }))
  await qem.waitFor('the session', () => page.url().includes('resumeSessionId'))
  expect(countSessions()).toBe(1)

  // The same link again: nothing answers a question here, so the second session can only appear if
  // the earlier trust still holds.
  await qem.secondStart([link])
  await qem.waitFor('the second session', () => countSessions() === 2)

  const changed = encodeRecipe({ ...recipe, prompt: 'Good night' })
  await qem.secondStart([`qem://recipe?config=${changed}`])
  const asking = await qem.waitForPage((page) => page.getByText('Good night').isVisible())
  await asking.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await asking.getByRole('heading', { name: /^Good / }).waitFor()
  // Closing the question leaves the window usable but must not run the changed recipe, so the
  // count stays at 2.
  expect(countSessions()).toBe(2)
  expect(await qem.quit()).toBe(0)
})

test('a recipe with parameters starts with what its user types in, however long that takes', async () => {
  // A word of 200 letters has no place to break, which would widen the dialog unless it is wrapped
  // by force. An overflow of 0 below means that nothing is cut off.
  const description = `Whom to greet ${'W'.repeat(200)}`
  const asking: Recipe = {
    ...recipe,
    prompt: 'Good morning, {{ name }}',
    parameters: [{ key: 'name', input_type: 'string', requirement: 'required', description }],
  }
  // The folder already holds the sessions of the test above, so only the difference counts.
  const before = countSessions()
  // Decodes to "Bob " a thousand times, which is 4000 characters.
  const args = [`qem://recipe?config=${encodeRecipe(asking)}&name=${'Bob%20'.repeat(1000)}`]
  const qem = await launchQem({ args, env: { QEM_PATH_ROOT: dataFolder } })
  const page = await qem.firstPage()
  await answer(page.getByRole('button', { name: 'Trust and Execute' }))
  const name = page.getByLabel('Whom to greet')
  const start = page.getByRole('button', { name: 'Start Recipe' })
  const hidden = ({ scrollWidth, clientWidth }: Element) => scrollWidth - clientWidth
  expect(await page.getByText(description).evaluate(hidden)).toBe(0)
  // The first click only scrolls on, because the link's value is longer than the dialog.
  await answer(start)
  await name.fill('Ada')
  // The session is created again after a reconnect.
  const reconnected = page.waitForEvent('websocket')
  await qem.act('resume')
  await reconnected
  await untilReady(start)
  // "Ada" was typed before the reconnect and must still be in the field now.
  await name.press('Enter')
  await page.getByText('Good morning, Ada').first().waitFor()
  await expect.poll(countSessions).toBe(before + 1)
  expect(await qem.quit()).toBe(0)
})
