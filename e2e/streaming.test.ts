import { mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { replies, tokensOf } from '../page/chat/markdown/testReplies'
import { openHome, sendMessage } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

let qem: Qem
let page: Page

beforeAll(async () => {
  const home = mkdtempSync(join(tmpdir(), 'qem-'))
  const scenario = Object.entries(replies).map(([when, reply]) => ({
    when,
    steps: tokensOf(reply).map((text) => ({ say: { text, pause: 12 } })),
  }))
  const file = join(home, 'scenario.json')
  writeFileSync(file, JSON.stringify(scenario))
  qem = await launchQem({ home, env: { QEM_SCENARIO: file } })
  page = await qem.firstPage()
  // The first formula of a window appears only when its typesetter has loaded.
  await sendMessage(page, 'long')
  await page.locator('.katex').first().waitFor()
})
afterAll(() => qem.quit())

/** Notes what the reply shows in each frame, from its first words until the turn has ended. */
const watchReply = () =>
  page.evaluate(async () => {
    // The page keeps other chats, which are hidden.
    const findShown = (selector: string) =>
      [...document.querySelectorAll<HTMLElement>(selector)].find((it) => it.offsetHeight > 0)
    const states: { text: string; height: number }[] = []
    while (true) {
      await new Promise(requestAnimationFrame)
      const reply = findShown('[data-message-role=assistant] .markdown')
      if (!reply) continue
      const state = { text: reply.textContent.replace(/\s/g, ''), height: reply.offsetHeight }
      const last = states.at(-1)
      if (state.text !== last?.text || state.height !== last.height) states.push(state)
      if (!findShown('[data-testid=loading-indicator]')) return states
    }
  })

test.each(Object.keys(replies))('a reply only grows while it streams in: %s', async (name) => {
  await openHome(page)
  await sendMessage(page, name)
  const states = await watchReply()
  const whole = states.at(-1)
  // A busy machine draws fewer of them.
  expect(states.length).toBeGreaterThan(5)
  for (const [index, { text, height }] of states.entries()) {
    expect(whole?.text.slice(0, text.length)).toBe(text)
    expect(height, text.slice(-80)).toBeGreaterThanOrEqual(states[index - 1]?.height ?? 0)
  }
})

test('text selected in a growing paragraph stays selected', async () => {
  await openHome(page)
  await sendMessage(page, 'answer')
  const beginning = page.getByText('The build fails').filter({ visible: true })
  await beginning.dblclick({ position: { x: 40, y: 10 } })
  const selected = () => page.evaluate(() => String(document.getSelection()))
  expect(await selected()).toBe('build')
  await page
    .getByTestId('loading-indicator')
    .filter({ visible: true })
    .waitFor({ state: 'detached' })
  expect(await selected()).toBe('build')
})
