/*
 * Follows recipes from the form to the file on disk and on to the chat that runs them. The first
 * test uses the keyboard and therefore also depends on where the focus goes after each step; the
 * second uses clicks that move the page under the pointer. The last group starts one stored recipe
 * in several ways and expects the same prompt and extensions from each. What ran is read from the
 * session files, not from the page, so it doesn't matter which window a chat opened in.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { stringify } from 'yaml'
import { encodeRecipe } from '../dev/agent/recipes/links'
import { writeText } from '../dev/agent/state/files'
import type { Recipe } from '../protocol/records/recipes'
import { answer, untilReady } from './harness/answer'
import { composerOf } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

/**
 * Names the focused element by its aria-label, else by the label of an input, else by its text.
 * With nothing to go by, the result is an empty string.
 */
const labelInFocus = (page: Page) =>
  page.evaluate(() => {
    const { activeElement: element } = document
    const label = element instanceof HTMLInputElement ? element.labels?.[0]?.textContent : undefined
    return element?.getAttribute('aria-label') ?? label ?? element?.textContent ?? ''
  })

/** Presses a button with the keyboard alone. */
async function press(page: Page, label: string) {
  // Compares before the first Tab, so an element that already has the focus isn't passed over. The
  // label must match exactly, and after 100 Tabs without a match the search ends with an error
  // instead of circling forever.
  for (let steps = 0; (await labelInFocus(page)) !== label; steps++) {
    if (steps === 100) throw new Error(`The keyboard doesn't reach "${label}"`)
    await page.keyboard.press('Tab')
  }
  await page.keyboard.press('Enter')
}

test('by keyboard a recipe is written, scheduled, shared, run and deleted', async () => {
  const qem = await launchQem()
  const page = await qem.firstPage()
  const file = join(qem.home, '.config', 'qem', 'recipes', 'tidy-up.yaml')
  const exported = join(qem.home, 'exported.yaml')
  await page.evaluate(() => {
    location.hash = '#/recipes'
  })
  await page.getByText('No saved recipes').waitFor()
  await press(page, 'Create Recipe')
  await page.keyboard.type('Tidy up')
  await page.keyboard.press('Tab')
  await page.keyboard.type('Tidies a folder')

  // A half-written recipe must survive a reconnect.
  await qem.act('resume')
  // Escape on a form with entries asks before discarding them. Answering "No" must return to the
  // form, with the focus back in the description.
  await page.keyboard.press('Escape')
  await press(page, 'No')
  await expect.poll(() => labelInFocus(page)).toContain('Description')
  await page.getByTestId('prompt-input').focus()
  await page.keyboard.type('Tidy up {{folder}}')

  // A schedule has nobody to ask for a required parameter.
  await page.getByRole('button', { name: /^Advanced Options/ }).press('Enter')
  await press(page, 'folder')
  await page.getByLabel('Requirement').press('ArrowDown')
  await page.keyboard.press('End')
  await page.keyboard.press('Enter')
  await press(page, 'Save Recipe')
  const card = page.getByRole('group', { name: 'Tidy up' })
  await card.waitFor()
  expect(readFileSync(file, 'utf8')).toContain('key: folder')

  await press(page, 'Add schedule')
  await press(page, 'Save')
  await page.getByText('New Recipe Warning').waitFor()
  // The press helper looks at the focus alone, not at whether the button accepts an answer yet, so
  // that is awaited first.
  await untilReady(page.getByRole('button', { name: 'Trust and Execute' }))
  await press(page, 'Trust and Execute')
  await card.getByText('Runs at 02:00 pm').waitFor()
  // After the dialog closes, the focus must be on the same card's schedule button, which now has
  // another label.
  await expect.poll(() => labelInFocus(page)).toBe('Edit schedule')

  // Set up before the export, so that the answer is ready when the file dialog asks for a path.
  qem.answer('Export Recipe', [exported])
  await card.getByRole('button', { name: 'Share recipe' }).focus()
  await page.keyboard.press('Enter')
  await expect.poll(() => labelInFocus(page)).toBe('Copy Deeplink')
  // End jumps to the last entry of the menu, whose first entry received the focus on opening.
  await page.keyboard.press('End')
  await expect.poll(() => labelInFocus(page)).toBe('Export to File')
  await page.keyboard.press('Enter')
  await page.getByText(`Recipe saved to ${exported}`).waitFor()
  expect(readFileSync(exported, 'utf8')).toBe(readFileSync(file, 'utf8'))

  await card.getByRole('button', { name: 'Use recipe' }).focus()
  await page.keyboard.press('Enter')
  await page.getByLabel('Enter value for folder').waitFor()
  // Typed without focusing the field, so the dialog has to place the focus there itself.
  await page.keyboard.type('Downloads')
  await untilReady(page.getByRole('button', { name: 'Start Recipe' }))
  await page.keyboard.press('Enter')
  await page.getByText('Tidy up Downloads').first().waitFor()

  await page.evaluate(() => {
    location.hash = '#/recipes'
  })
  // Both answers are given in advance, under the two texts by which the confirmation may be looked
  // up.
  qem.answer('Delete Recipe', 'Delete')
  qem.answer('Are you sure you want to delete "Tidy up"?', 'Delete')
  await card.getByRole('button', { name: 'Delete recipe' }).focus()
  await page.keyboard.press('Enter')
  await page.getByText('No saved recipes').waitFor()
  expect(existsSync(file)).toBe(false)
  expect(await qem.quit()).toBe(0)
})

test('a click adds what was being typed, and still reaches its target', async () => {
  const qem = await launchQem()
  const page = await qem.firstPage()
  await page.evaluate(() => {
    location.hash = '#/recipes'
  })
  await page.getByRole('button', { name: 'Create Recipe' }).click()
  await page.getByTestId('title-input').fill('Tidy up')
  await page.getByTestId('description-input').fill('Tidies a folder')
  await page.getByTestId('prompt-input').fill('Tidy up')
  await page.getByRole('button', { name: /^Advanced Options/ }).click()
  const name = page.getByLabel('Enter parameter name...')
  await name.fill('folder')
  // Scrolled to the top, so that the browser doesn't make up for the new card's height.
  await name.evaluate((field) => field.scrollIntoView())
  const extension = page.getByRole('switch').first()
  // Holds the mouse button for 50 ms. Pressing takes the focus from the name field, which adds a
  // parameter and shifts the page, so the release could miss the switch.
  await extension.click({ delay: 50 })
  expect(await extension.isChecked()).toBe(true)
  const activity = page.getByLabel('Add new activity...')
  await activity.fill('Begin')
  await activity.evaluate((field) => field.scrollIntoView())
  await extension.click({ delay: 50 })
  // The pending activity was added by this click, and the same click must still have switched the
  // extension off again.
  expect(await extension.isChecked()).toBe(false)
  await name.fill('depth')
  // The second name was never confirmed with a key; it has to be added by the press on the save
  // button before the recipe is stored.
  await page.getByRole('button', { name: 'Save Recipe' }).click({ delay: 50 })
  await page.getByRole('group', { name: 'Tidy up' }).waitFor()
  const file = join(qem.home, '.config', 'qem', 'recipes', 'tidy-up.yaml')
  // The s flag lets the dot match line breaks, so the pattern spans several lines of YAML and also
  // checks the order.
  expect(readFileSync(file, 'utf8')).toMatch(/key: folder.+key: depth/s)
})

describe('a recipe has its own extensions, values and prompt', () => {
  const parameter = { input_type: 'string', requirement: 'optional', description: '' } as const
  // The values left at their defaults turn the prompt into "Review main.": branch becomes "main",
  // and remarks, which has no default, leaves nothing behind.
  const recipe: Recipe = {
    version: '1.0.0',
    title: 'Review',
    description: 'Reviews a branch',
    prompt: 'Review {{branch}}.{{remarks}}',
    parameters: [
      { ...parameter, key: 'branch', default: 'main' },
      { ...parameter, key: 'remarks' },
    ],
    extensions: [{ type: 'stdio', name: 'weather', cmd: 'true', args: [] }],
  }
  let qem: Qem
  let page: Page

  beforeAll(async () => {
    qem = await launchQem()
    page = await qem.firstPage()
    store(recipe)
  })
  afterAll(() => qem.quit())

  // Writes straight to the library's file and replaces what was there, without going through the
  // form.
  const store = (content: Recipe) =>
    writeText(join(qem.home, '.config', 'qem', 'recipes', 'review.yaml'), stringify(content))
  const show = (route: string) =>
    page.evaluate((hash) => {
      location.hash = hash
    }, route)
  // Within this group, this clicks a button by its exact name and replaces the keyboard helper of
  // the same name above.
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
  async function save() {
    await press('Save')
    // An open dialog would get in the way of the next step, so its removal is awaited.
    await page.getByRole('dialog').waitFor({ state: 'detached' })
  }
  /** Answers the questions before the start, in whichever window they are asked. */
  async function agree() {
    // Either question may come first: trust is asked for only if it hasn't been given, whereas the
    // start is confirmed each time.
    const question = { name: /^(Trust and Execute|Start Recipe)$/ }
    const asking = await qem.waitForPage((page) => page.getByRole('button', question).isVisible())
    const trust = asking.getByRole('button', { name: 'Trust and Execute' })
    if (await trust.isVisible()) await answer(trust)
    await answer(asking.getByRole('button', { name: 'Start Recipe' }))
  }

  /** What the agent was asked to do in each chat, and the extensions that it had for that. */
  function listRuns() {
    const folder = join(qem.home, '.local', 'share', 'qem', 'sessions')
    if (!existsSync(folder)) return []
    const files = readdirSync(folder).filter((name) => name.endsWith('.json'))
    return files.flatMap((file) => {
      const chat = JSON.parse(readFileSync(join(folder, file), 'utf8'))
      // Takes the prompt out of the scripted reply. For example, "You said: > Review main. Type"
      // followed by more text yields "Review main."; chats without such a reply are left out.
      const [, prompt] = /You said: > (.*) Type/.exec(chat.lastMessageSnippet) ?? []
      // An extension carries its name either directly or inside its server entry.
      const nameOf = ({ name, server }: { name?: string; server?: { name: string } }) =>
        name ?? server?.name
      return prompt ? [{ prompt, extensions: chat.extensions.map(nameOf) }] : []
    })
  }

  test.each<[way: string, start: () => Promise<unknown>]>([
    ['from the library', () => press('Use recipe').then(agree)],
    ['in a new window', () => press('Open in new window').then(agree)],
    [
      'after it was edited',
      async () => {
        await press('Edit recipe')
        await press('Save & Run Recipe')
        await agree()
      },
    ],
    [
      'from a link',
      () => qem.secondStart([`qem://recipe?config=${encodeRecipe(recipe)}`]).then(agree),
    ],
    [
      'by its schedule',
      async () => {
        // Nothing confirms a question in this case, so the scheduled run must start with the
        // default values by itself.
        await press('Add schedule')
        await save()
        await show('#/schedules')
        await press('review')
        await press('Run Schedule Now')
      },
    ],
    [
      'by its slash command',
      async () => {
        await press('Add slash command')
        await page.getByPlaceholder('command-name').fill('review')
        await save()
        await show('#/')
        await composerOf(page).fill('/review')
        await page.getByRole('option', { name: 'review' }).click()
        await composerOf(page).press('Enter')
      },
    ],
    [
      'by one of its buttons',
      async () => {
        // Without a prompt of its own the recipe doesn't start by itself; the former prompt
        // becomes a button, shown with its values filled in.
        const { prompt, ...others } = recipe
        await page.getByRole('button', { name: 'Use recipe' }).waitFor()
        await show('#/')
        await composerOf(page).waitFor()
        // Written while the library is closed, so that opening it again shows the changed recipe.
        // The file isn't restored, so a case added after this one would find no prompt in it.
        store({ ...others, activities: [String(prompt)] })
        await show('#/recipes')
        await press('Use recipe')
        await agree()
        await press('Review main.')
      },
    ],
  ])('when it is started %s', async (_way, start) => {
    // The cases share one application, so runs of earlier cases are still listed.
    const before = listRuns()
    await show('#/recipes')
    await start()
    // A run is listed once the reply is in the session file, which is later than the start itself.
    await qem.waitFor('the answer', () => listRuns().length > before.length)
    const run = { prompt: 'Review main.', extensions: ['weather'] }
    // Exactly one run may be added. Since all runs look alike, the order in which the files are
    // read makes no difference.
    expect(listRuns()).toEqual([...before, run])
  })
})
