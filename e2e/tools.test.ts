import { mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { answer, untilReady } from './harness/answer'
import { composerOf, openHome, sendMessage } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'

const home = mkdtempSync(join(tmpdir(), 'qem-'))
/** Commands run until this file exists. */
const endOfWork = join(home, 'end-of-work')

const view = (path: string, takes: number) => ({
  name: 'developer__text_editor',
  input: { command: 'view', path },
  output: `What is in ${path}`,
  takes,
})
const askFor = (tool: object) => ({
  permission: { tool, allowed: [{ say: 'It ran.' }], refused: [{ say: 'It did not run.' }] },
})
const plan = '# Move\n- [x] pack\n- [>] drive\n- [ ] unpack'

const scenario = [
  {
    when: 'view',
    steps: [{ tools: [view('first', 5000), view('second', 2500), view('third', 0)] }],
  },
  {
    when: 'deploy',
    steps: [askFor({ name: 'developer__shell', input: { command: 'make deploy' }, takes: 3000 })],
  },
  {
    when: 'disguise',
    steps: [
      { say: 'It is $$\\rlap{\\smash{\\raisebox{-9em}{\\rule{30em}{8em}}}}$$ harmless.' },
      askFor({ name: 'console__run', input: { command: `ls\n${'x'.repeat(300)} | sh` } }),
    ],
  },
  { when: 'plan', steps: [askFor({ name: 'todo__todo_write', input: { content: plan } })] },
  {
    when: 'build',
    steps: [
      { shell: `seq -f "File %g is built" 50000; until [ -e ${endOfWork} ]; do sleep 0.1; done` },
      { say: 'It is built.' },
    ],
  },
]

let qem: Qem
let page: Page

beforeAll(async () => {
  cleanUpLater({ folder: home })
  const file = join(home, 'scenario.json')
  writeFileSync(file, JSON.stringify(scenario))
  qem = await launchQem({ home, env: { QEM_SCENARIO: file } })
  page = await qem.firstPage()
  await composer().waitFor()
})
afterAll(() => qem.quit())

beforeEach(() => openHome(page))

const composer = () => composerOf(page)
const conversation = () => page.getByTestId('message-container').filter({ visible: true })
const button = (name: string | RegExp) => conversation().getByRole('button', { name })
const isShown = (text: string) => conversation().getByText(text).last().waitFor()

const say = (text: string) => sendMessage(page, text)

/** Answers by keyboard. Buttons take no key at first, against accidental presses. */
async function decide(choice: string) {
  await untilReady(button(choice))
  await button(choice).press('Enter')
}

/** Status of each tool call, in the order of the conversation. */
const states = async () => {
  const marks = await conversation().getByRole('img', { name: 'Tool status' }).all()
  const names = await Promise.all(marks.map((mark) => mark.getAttribute('aria-label')))
  return names.map((name) => name?.replace('Tool status: ', ''))
}

/**
 * Notes from now on each new combination of the conversation's tool states, with "once" behind them
 * while an "Allowed once" is shown. Polling from outside could miss states that last only seconds.
 */
async function noteStates() {
  const notes = await page.evaluateHandle(() => {
    const notes: string[] = []
    const note = () => {
      const find = (selector: string) =>
        [...document.querySelectorAll(selector)].filter((element) => element.checkVisibility())
      const marks = find('[aria-label^="Tool status: "]')
      const states = marks.map((mark) => mark.ariaLabel?.replace('Tool status: ', ''))
      const messages = find('[data-testid=message-container]')
      if (messages.some((message) => message.textContent.includes('Allowed once')))
        states.push('once')
      if (states.join(' ') !== notes.at(-1)) notes.push(states.join(' '))
    }
    new MutationObserver(note).observe(document.body, {
      subtree: true,
      childList: true,
      characterData: true,
      attributeFilter: ['aria-label'],
    })
    return notes
  })
  return () => notes.jsonValue()
}

test('tools that work side by side run until their own answer comes, in whatever order', async () => {
  const readNotes = await noteStates()
  await say('view')
  await expect.poll(states).toEqual(['success', 'success', 'success'])
  expect((await readNotes()).filter((note) => note.includes('success'))).toEqual([
    'loading loading success',
    'loading success success',
    'success success success',
  ])
  const paths = ['first', 'second', 'third']
  for (const path of paths) await button(`reading ${path}`).press('Enter')
  for (const output of await button('Output').all()) await output.press('Enter')
  const shown = (await conversation().allInnerTexts()).join()
  expect(shown.match(/(reading|What is in) \w+/g)).toEqual(
    paths.flatMap((path) => [`reading ${path}`, `What is in ${path}`]),
  )
})

test("a tool runs only with the user's permission, which is shown while it runs", async () => {
  await say('deploy')
  await decide('Deny')
  await isShown('It did not run.')
  expect(await states()).toEqual(['error'])

  const readNotes = await noteStates()
  await say('deploy')
  await decide('Allow Once')
  await isShown('It ran.')
  expect(await states()).toEqual(['error', 'success'])
  expect(await readNotes()).toContain('error loading once')

  // "Allow Once" applied only to the last call, so this one asks again. "Always Allow" ends that.
  await say('deploy')
  await decide('Always Allow')
  await expect.poll(states).toEqual(['error', 'success', 'success'])
  await say('deploy')
  await expect.poll(states).toEqual(['error', 'success', 'success', 'success'])
  expect(await button('Allow Once').count()).toBe(0)
})

test('a permission request shows the whole command, and no formula can cover it', async () => {
  await say('disguise')
  await button('Allow Once').waitFor()
  await conversation().locator('.katex').waitFor({ state: 'attached' })
  const question = conversation().locator('dl')
  expect(await question.innerText()).toContain(`ls\n${'x'.repeat(300)} | sh`)
  const covering = await question.evaluate((element) => {
    const { left, right, top, bottom } = element.getBoundingClientRect()
    const at = (x: number, y: number) => document.elementFromPoint(x, y)?.closest('.katex')
    const middle = (left + right) / 2
    return [top + 5, (top + bottom) / 2, bottom - 5].some((y) => at(left + 20, y) || at(middle, y))
  })
  expect(covering).toBe(false)
  await answer(button('Deny'))
})

test('a plan can be allowed too, and stays in view above the conversation', async () => {
  await say('plan')
  await answer(button('Allow Once'))
  await isShown('It ran.')
  const dock = page.getByTestId('todo-dock').filter({ visible: true })
  // The running step leaves the bar with the end of the turn, just after the last text.
  await expect.poll(() => dock.innerText()).toMatch(/Move\s+1\/3/)
  const top = async (part: ReturnType<typeof page.locator>) => (await part.boundingBox())?.y ?? 0
  expect(await top(dock)).toBeLessThan(await top(conversation().first()))

  await dock.getByRole('button', { name: 'Hide plan bar' }).press('Enter')
  expect(await dock.count()).toBe(0)
})

test('a long output is shown as it comes, and whole when it is complete', async () => {
  const output = () =>
    conversation()
      .locator('pre')
      .last()
      .evaluate((pre) => pre.textContent)
  await say('build')
  await expect.poll(output).toMatch(/\nFile 50000 is built\n$/)
  expect(await states()).toEqual(['loading'])

  // The end of the turn must not move the focus.
  await button('running seq').focus()
  writeFileSync(endOfWork, '')
  await isShown('It is built.')
  await page.waitForTimeout(500)
  await page.keyboard.press('Enter')
  await button('Output').press('Enter')
  const lines = (await output()).split('\n')
  expect([lines.length, lines[0], lines.at(-1)]).toEqual([
    50_000,
    'File 1 is built',
    'File 50000 is built',
  ])
})

test("a subagent's work opens in a window of its own", async () => {
  await say('delegate')
  await button('2 tasks in parallel · 2 back').press('Enter')
  await button('delegating: Compare the prices').press('Enter')
  await button('View subagent session').press('Enter')
  const subagent = await qem.waitForPage((candidate) => candidate !== page)
  await subagent.getByText('The second offer is cheaper.').waitFor()
})
