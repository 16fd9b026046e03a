import { mkdirSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { KestroVoice } from '../bridge/settings'
import { type ServedPlatform, servePlatform } from '../dev/platforms/platform'
import { createVoiceGateway } from '../dev/platforms/voice/voiceGateway'
import { composerOf, openHome } from './harness/chat'
import { fakeMicrophone } from './harness/fakeMicrophone'
import { launchQem, type Qem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'

const folder = mkdtempSync(join(tmpdir(), 'qem-'))
let gateway: ServedPlatform
let spokenParts = 0
const tokens = new Set<string>()
let qem: Qem
let page: Page

beforeAll(async () => {
  cleanUpLater({ folder })
  mkdirSync(join(folder, 'data', 'config'), { recursive: true })
  writeFileSync(
    join(folder, 'data', 'config', 'config.yaml'),
    'QEM_PROVIDER: scripted\nQEM_TELEMETRY_ENABLED: false\nvoice_dictation_provider: groq\n',
  )
  const { answer } = createVoiceGateway()
  gateway = await servePlatform(
    {
      answer(request, response) {
        if (request.url === '/v1/tts') spokenParts += 1
        const [, token] = request.headers.authorization?.split(' ') ?? []
        if (token) tokens.add(token)
        return answer(request, response)
      },
    },
    0,
  )
  const steps = [
    { say: 'One sheep! Two sheep! Three sheep! ' },
    { shell: `until [ -e '${join(folder, 'go-on')}' ]; do sleep 0.1; done` },
    { say: 'Four sheep! Five sheep!' },
  ]
  writeFileSync(join(folder, 'scenario.json'), JSON.stringify([{ when: 'sheep', steps }]))
  qem = await launchQem({
    env: {
      ...fakeMicrophone(folder),
      QEM_PATH_ROOT: join(folder, 'data'),
      QEM_SCENARIO: join(folder, 'scenario.json'),
      GROQ_API_KEY: 'key',
      QEM_DICTATED_WORDS: 'Hello, submit.',
    },
  })
  page = await qem.firstPage()
})
afterAll(async () => {
  await qem.quit()
  gateway.close()
})

const visible = (testId: string) => page.getByTestId(testId).filter({ visible: true })
const composer = () => composerOf(page)
const dictation = () => visible('chat-dictation-button')

const changeSettings = (change: Partial<KestroVoice>) =>
  page.evaluate(async (changed) => {
    const voice = await hostBridge.getSetting('kestroVoice')
    await hostBridge.setSetting('kestroVoice', { ...voice, ...changed })
  }, change)

test('words that the voice gateway hears appear behind what is written, and stay', async () => {
  await changeSettings({ asrUrl: `${gateway.address}/extract_text?text=good morning` })
  await composer().fill('Well,')
  await composer().press('Home')
  await dictation().click()
  await qem.waitFor('the words', async () => (await composer().inputValue()) !== 'Well,')
  expect(await composer().inputValue()).toBe('Well, good morning')
  await dictation().click()
  await page.getByText('Transcribing...').waitFor({ state: 'detached' })
  expect(await composer().inputValue()).toMatch(/^Well, good morning/)
  // On the button, Enter would start another recording.
  expect(await composer().evaluate((box) => box === document.activeElement)).toBe(true)
  await page.keyboard.type('!')
  expect(await composer().inputValue()).toMatch(/!$/)
  await composer().fill('')
})

test('with automatic sending, the end of the dictation sends what was heard', async () => {
  await changeSettings({ asrAutoSend: true })
  await openHome(page)
  await dictation().click()
  await qem.waitFor('the words', () => composer().inputValue())
  await dictation().click()
  await page.waitForURL(/resumeSessionId/)
  await visible('message-container').getByText('good morning').first().waitFor()
  expect(await composer().inputValue()).toBe('')
})

test('Enter ends a dictation and sends what was heard', async () => {
  await changeSettings({ asrAutoSend: false })
  await openHome(page)
  await dictation().click()
  await qem.waitFor('the words', () => composer().inputValue())
  await page.keyboard.press('Enter')
  await page.waitForURL(/resumeSessionId/)
  await visible('message-container').getByText('good morning').first().waitFor()
  expect(await dictation().getAttribute('aria-pressed')).toBe('false')
})

test('what the backend hears is sent when it ends in "submit"', async () => {
  await changeSettings({ asrEnabled: false })
  await openHome(page)
  await dictation().click()
  await page.waitForURL(/resumeSessionId/)
  await visible('message-container').getByText('Hello,', { exact: true }).first().waitFor()
  expect(await composer().inputValue()).toBe('')
})

test('a long reply is read in parts, until Escape ends it', async () => {
  await changeSettings({ ttsBaseUrl: gateway.address })
  await openHome(page)
  await composer().fill('many words '.repeat(45))
  await composer().press('Enter')
  await visible('message-container').nth(1).waitFor()
  const button = visible('chat-read-aloud-button')
  await page.getByRole('button', { name: 'Read the last reply aloud' }).click()
  await qem.waitFor('the second part', () => spokenParts === 2)
  await page.keyboard.press('Escape')
  await page.getByRole('button', { name: 'Read the last reply aloud' }).waitFor()
  expect(await button.count()).toBe(1)
  expect(spokenParts).toBe(2)
})

test('in voice-call mode a reply is spoken while it arrives, until Escape ends it', async () => {
  const warnings: string[] = []
  page.on('console', (message) => warnings.push(message.text()))
  await changeSettings({ voiceCallMode: true })
  await openHome(page)
  const before = spokenParts
  await composer().fill('Count sheep')
  await composer().press('Enter')
  await qem.waitFor('the second sentence', () => spokenParts === before + 2)
  await page.keyboard.press('Escape')
  writeFileSync(join(folder, 'go-on'), '')
  await visible('message-container').getByText('Five sheep!').waitFor()
  await page.getByRole('button', { name: 'Read the last reply aloud' }).waitFor()
  expect(spokenParts).toBe(before + 2)
  expect(warnings.filter((text) => text.includes('playback failed'))).toEqual([])
  await changeSettings({ voiceCallMode: false })
})

test('passwords and tokens stay out of files, logs and error texts', async () => {
  const password = 'open-sesame'
  const account = { asrAuthUrl: gateway.address, asrAuthUsername: 'partner' }
  const hear = () =>
    page.evaluate(() =>
      hostBridge.kestroVoice.transcribe({ audioBase64: btoa('sound'), mimeType: 'audio/wav' }),
    )
  await changeSettings({ ...account, asrAuthPassword: password })
  expect(await hear()).toEqual({
    success: false,
    error: 'Wrong user name or password: partner, ***',
  })
  await changeSettings({ asrAuthPassword: 'partner' })
  expect(await hear()).toMatchObject({ success: true })
  await changeSettings({ asrToken: `${password}-token` })
  expect(await hear()).toMatchObject({ success: false, error: expect.stringContaining('***') })

  expect(tokens.size).toBe(2)
  const files = readdirSync(qem.userData, { recursive: true, withFileTypes: true })
  const written = files
    .filter((file) => file.isFile())
    .map(({ parentPath, name }) => readFileSync(join(parentPath, name), 'latin1'))
  expect(written.join()).toContain('asrAuthUsername')
  for (const secret of [password, ...tokens])
    expect([qem.log(), ...written].filter((text) => text.includes(secret))).toEqual([])
})
