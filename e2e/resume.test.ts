/*
 * Checks in the running application what becomes of a chat turn when its connection breaks or the
 * user stops it. The tests share one application and one page; before each test the home view is
 * opened and the record of sent frames emptied. A websocket listener fills that record, and the
 * tests count its prompts and cancellations. The page's clock is under the tests' control, so
 * minutes of waiting pass at once.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { composerOf, openHome, sendMessage } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

let qem: Qem
let page: Page
/** Messages that the page has sent to its backend since the test began. */
const sent: { method?: string; params?: { prompt?: unknown }; result?: unknown }[] = []

beforeAll(async () => {
  qem = await launchQem()
  page = await qem.firstPage()
  // Playwright reports only sockets opened after this call, so the listener comes before the
  // reload that makes the page connect anew.
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => sent.push(JSON.parse(String(payload)))),
  )
  // A page that is still opening can't be reloaded.
  await composerOf(page).waitFor()
  // Installed before the reload, so that the page's scripts set their timers on this clock from
  // the start.
  await page.clock.install()
  await page.reload()
})
afterAll(() => qem.quit())

const isShown = (text: string) => page.getByText(text).filter({ visible: true }).first().waitFor()
const banner = () => page.getByTestId('auto-resume-banner')
const dot =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='
const resumePrompt = /^（自动续跑）/

beforeEach(async () => {
  await openHome(page)
  // Emptied in place because the listener keeps pushing to this same array.
  sent.length = 0
})

const say = (text: string) => sendMessage(page, text)

const countSent = (method: string) => sent.filter((message) => message.method === method).length

const shownMessages = async () => {
  const rows = page.getByTestId('message-container').filter({ visible: true })
  return (await rows.allInnerTexts()).map((text) => text.trim()).filter(Boolean)
}

test('a turn that a broken connection ends during a tool call is resumed, once', async () => {
  await say('lost turn')
  await banner().getByText('resuming this turn automatically (1/3)').waitFor()
  await isShown('Type help to see what I can do.')
  expect(await banner().count()).toBe(0)
  await page.clock.fastForward('10:00')
  await page.waitForTimeout(500)
  // One prompt from the user and one resume; a further retry within the ten minutes would make it
  // 3.
  expect(countSent('session/prompt')).toBe(2)
  expect(await shownMessages()).toEqual([
    expect.stringMatching(/^lost turn/),
    expect.stringContaining('I start with the long part.'),
    expect.stringMatching(resumePrompt),
    expect.stringContaining('You said'),
  ])
})

/** Stores an image as if it had been attached before the page was loaded. */
async function attachImage() {
  await page.evaluate((dataUrl) => {
    // From '#/x?resumeSessionId=7' the part after the question mark is parsed, which gives '7'.
    const chat = new URLSearchParams(location.hash.split('?')[1]).get('resumeSessionId')
    const images = [{ id: 'dot', dataUrl, isLoading: false }]
    const name = `qem.text.v1.${sessionStorage.getItem('qem.window')}.attachments.${chat}`
    localStorage.setItem(name, JSON.stringify({ images, files: [] }))
  }, `data:image/png;base64,${dot}`)
  await page.reload()
}

test('a message lost by a broken connection is sent again, once and with its image', async () => {
  await say('lost message')
  await isShown('Your next message will need a second try.')
  await attachImage()
  await isShown('Your next message will need a second try.')
  // Drops the prompts of the first message, so that only those for the question are compared.
  sent.length = 0
  await say('What is this?')
  await isShown('Type help to see what I can do.')
  const content = [
    { type: 'text', text: 'What is this?' },
    { type: 'image', data: dot, mimeType: 'image/png' },
  ]
  const prompts = sent.filter(({ method }) => method === 'session/prompt')
  expect(prompts.map(({ params }) => params?.prompt)).toEqual([content, content])

  await page.reload()
  await isShown('Type help to see what I can do.')
  const ofUser = page.locator('[data-message-role="user"]').filter({ visible: true })
  // 'lost message' and the question: the second sending left no duplicate in the history.
  expect(await ofUser.count()).toBe(2)
  expect(await ofUser.last().locator('img').count()).toBe(1)
})

test("a stopped turn isn't resumed, and its open question causes no reminders", async () => {
  await say('unfinished permission')
  await page.getByRole('button', { name: 'Allow Once' }).filter({ visible: true }).waitFor()
  await page.getByRole('button', { name: 'Stop', exact: true }).filter({ visible: true }).click()
  // The reply to the open permission request has a result but no method, so it is found by its
  // content.
  await expect
    .poll(() => sent.filter(({ result }) => JSON.stringify(result)?.includes('cancelled')).length)
    .toBe(1)
  const noises = qem.trace().length
  // Five steps of three minutes, because one long jump would fire a repeating timer only once.
  for (let minutes = 0; minutes < 15; minutes += 3) {
    await page.clock.fastForward('03:00')
    await page.waitForTimeout(100)
  }
  expect([countSent('session/cancel'), countSent('session/prompt')]).toEqual([1, 1])
  expect(await page.getByRole('alert').count()).toBe(0)
  expect(qem.trace().slice(noises)).toEqual([])
})
