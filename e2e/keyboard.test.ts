import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type ServedPlatform, servePlatform } from '../dev/platforms/platform'
import { createVoiceGateway } from '../dev/platforms/voice/voiceGateway'
import { untilReady } from './harness/answer'
import { composerOf } from './harness/chat'
import { fakeMicrophone } from './harness/fakeMicrophone'
import { launchQem, type Qem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'
import { storeSessions } from './harness/storedSessions'

const home = mkdtempSync(join(tmpdir(), 'qem-'))
/** The agent goes on working until this file exists. */
const endOfWork = join(home, 'end-of-work')
const work = [{ shell: `until [ -e ${endOfWork} ]; do sleep 0.1; done` }, { say: 'I am done.' }]

/** Shows what Enter has sent from its field. */
const addressApp = `<!doctype html><input autocomplete="off"><output></output><script>
  document.querySelector('input').onkeydown = ({ key, target }) => {
    if (key === 'Enter') document.querySelector('output').value = 'Saved: ' + target.value
  }
</script>`

const nameForm = {
  message: 'Who is it for?',
  schema: { type: 'object', properties: { recipient: { type: 'string' } } },
}
const deployment = {
  name: 'developer__shell',
  input: { command: 'make deploy' },
  output: 'deployed',
}

const scenario = [
  { when: 'work', steps: [{ title: 'Harbour' }, { say: 'I begin.\n\n' }, ...work] },
  { when: 'form', steps: [{ form: { ...nameForm, submitted: [{ say: 'For {{recipient}}.' }] } }] },
  { when: 'address', steps: [{ app: { name: 'address', html: addressApp } }, ...work] },
  { when: 'deploy', steps: [{ permission: { tool: deployment } }, { say: 'It is deployed.' }] },
  { when: 'hold', steps: [{ say: 'I hold.' }, { hold: true }] },
  { when: '', steps: [{ say: 'An answer to “{{prompt}}”.' }] },
]

let voice: ServedPlatform
let speechArrives: () => void
const speech = new Promise<void>((resolve) => {
  speechArrives = resolve
})
let releaseWords: () => void
const released = new Promise<void>((resolve) => {
  releaseWords = resolve
})

let qem: Qem
let page: Page
beforeAll(async () => {
  cleanUpLater({ folder: home })
  writeFileSync(join(home, 'scenario.json'), JSON.stringify(scenario))
  storeSessions(
    home,
    Array.from({ length: 24 }, (_, day) => ({
      id: `chat-${day}`,
      title: day === 3 ? 'Greenhouse' : `Chat ${day}`,
      at: new Date(Date.now() - day * 86_400_000),
    })),
  )
  const gateway = createVoiceGateway()
  voice = await servePlatform(
    {
      async answer(request, response) {
        speechArrives()
        await released
        return gateway.answer(request, response)
      },
    },
    0,
  )
  qem = await launchQem({
    home,
    env: { ...fakeMicrophone(home), QEM_SCENARIO: join(home, 'scenario.json') },
  })
  page = await qem.firstPage()
  await page.evaluate(async (asrUrl) => {
    const settings = await hostBridge.getSetting('kestroVoice')
    await hostBridge.setSetting('kestroVoice', { ...settings, asrUrl, asrAutoSend: false })
  }, `${voice.address}/extract_text?text=good morning`)
})
afterAll(async () => {
  await qem.quit()
  voice.close()
})

const composer = () => composerOf(page)
const draft = () => composer().inputValue()
const isInTextBox = () => composer().evaluate((box) => box === document.activeElement)
const focused = () =>
  page.evaluate(() => {
    const { activeElement } = document
    return activeElement?.ariaLabel || activeElement?.textContent?.trim() || activeElement?.tagName
  })
const isShown = (text: string) => page.getByText(text).filter({ visible: true }).first().waitFor()

/** What the user has said in the chat on screen. */
const said = async () => {
  const rows = page.locator('[data-message-role=user]').filter({ visible: true })
  return (await rows.allInnerTexts()).map((text) => text.split('\n')[0])
}

const press = (key: string) => page.keyboard.press(key)
const type = (text: string) => page.keyboard.type(text)

/** Presses a key until the focus is there. Returns how often. */
async function moveTo(isThere: () => Promise<boolean>, key: string): Promise<number> {
  for (let presses = 1; presses <= 40; presses++) {
    await press(key)
    // Lists move the focus only after the key's event.
    await page.evaluate(() => new Promise((resolve) => setTimeout(resolve)))
    if (await isThere()) return presses
  }
  throw new Error(`${key} leads to: ${await focused()}`)
}
const goTo = (name: string, key: string) => moveTo(async () => (await focused()) === name, key)

/** Types a message as soon as the text box has the focus. */
async function say(text: string) {
  await expect.poll(isInTextBox).toBe(true)
  await type(text)
  await press('Enter')
}

/** Questions take no answer before they can have been read. */
const canAnswer = (name: string) =>
  untilReady(page.getByRole('button', { name }).filter({ visible: true }))

/** Ends the agent's turn, and waits until the focus would have moved. */
async function endWork() {
  writeFileSync(endOfWork, '')
  await isShown('I am done.')
  await page.waitForTimeout(300)
  rmSync(endOfWork)
}

test('a day at the keyboard: no word lands where it was not meant', async () => {
  await say('work')
  await isShown('I begin.')
  await press('Control+ArrowUp')
  expect(await draft()).toBe('work')
  await press('Control+ArrowDown')
  await type('Delete the folder')
  await press('Alt+Enter')
  await type('today')
  expect(await draft()).toBe('Delete the folder\ntoday')

  // The answer ends while the user is on the way to another chat.
  expect(await goTo('Harbour', 'Shift+Tab')).toBeLessThan(15)
  await goTo('Greenhouse', 'ArrowDown')
  await endWork()
  expect(await focused()).toBe('Greenhouse')
  await press('Enter')
  await say('Water the plants')
  await isShown('An answer to “Water the plants”.')
  expect(await said()).toEqual(['Water the plants'])

  // Enter, held a little long, opens the chat and leaves its draft.
  await goTo('Greenhouse', 'Shift+Tab')
  await goTo('Harbour', 'ArrowDown')
  await page.keyboard.down('Enter')
  await expect.poll(isInTextBox).toBe(true)
  for (let repeat = 0; repeat < 5; repeat++) await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  expect(await draft()).toBe('Delete the folder\ntoday')
  await press('Control+a')

  await say('form')
  await isShown('Who is it for?')
  await goTo('INPUT', 'Shift+Tab')
  await type('Ada')
  await canAnswer('Submit')
  await press('Enter')
  await isShown('For Ada.')
  await expect.poll(isInTextBox).toBe(true)

  await say('address')
  const app = page.getByTestId('mcp-app').frameLocator('iframe').frameLocator('iframe')
  const field = app.getByRole('textbox')
  await field.waitFor()
  await moveTo(() => field.evaluate((box) => box === document.activeElement), 'Shift+Tab')
  await type('12 Quay')
  await endWork()
  await type(' Street')
  await press('Enter')
  await app.getByText('Saved: 12 Quay Street').waitFor()
  await moveTo(isInTextBox, 'Tab')

  await say('deploy')
  await canAnswer('Allow Once')
  await goTo('Allow Once', 'Shift+Tab')
  await press('Enter')
  await isShown('It is deployed.')
  await expect.poll(isInTextBox).toBe(true)

  await say('hold')
  await isShown('I hold.')
  await goTo('Stop', 'Tab')
  await press('Enter')
  await expect.poll(isInTextBox).toBe(true)

  const scrollsDown = page.getByRole('button', { name: 'Jump to latest message' })
  await press('PageUp')
  await scrollsDown.waitFor()
  await press('PageDown')
  await scrollsDown.waitFor({ state: 'detached' })

  // Dictated words arrive while a chat is being renamed.
  await goTo('Voice dictation', 'Tab')
  await press('Space')
  await speech
  await press('Space')
  await goTo('Harbour', 'Tab')
  await press('F2')
  await type('Old ')
  releaseWords()
  await expect.poll(draft).toContain('good morning')
  await type('harbour')
  await press('Enter')
  await page.getByRole('navigation').getByRole('button', { name: 'Old harbour' }).waitFor()
  expect(await said()).toEqual(['work', 'form', 'address', 'deploy', 'hold'])

  // A menu that is open when another screen comes doesn't cover it.
  await moveTo(isInTextBox, 'Shift+Tab')
  await goTo('scripted', 'Tab')
  await press('Enter')
  await page.getByRole('menu').waitFor()
  // The app has also opened a window of its own.
  await qem.act('focus', 1)
  await qem.act('menu', 'File', 'New Chat')
  await say('Good night')
  await isShown('An answer to “Good night”.')
  expect(await page.getByRole('menu').count()).toBe(0)
})
