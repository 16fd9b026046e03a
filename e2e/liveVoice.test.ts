import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { fakeMicrophone } from './harness/fakeMicrophone'
import { launchQem, type Qem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'
import { openLiveVoicePeer } from './harness/liveVoicePeer'

const folder = mkdtempSync(join(tmpdir(), 'qem-'))
let peer: Awaited<ReturnType<typeof openLiveVoicePeer>>
let qem: Qem
let page: Page

beforeAll(async () => {
  cleanUpLater({ folder })
  peer = await openLiveVoicePeer()
  qem = await launchQem({ env: { ...fakeMicrophone(folder), QEM_LIVE_VOICE_PEER: peer.address } })
  page = await qem.firstPage()
})
afterAll(async () => {
  await qem.quit()
  await peer.close()
})

const button = () => page.getByTestId('live-voice-button').filter({ visible: true })
const reachPhase = (phase: string) =>
  qem.waitFor(`the phase ${phase}`, async () => {
    const [shown] = await button().all()
    return (await shown?.getAttribute('data-phase')) === phase
  })

test('a conversation begins with a greeting, can be muted, and ends', async () => {
  await button().click()
  await reachPhase('live')
  expect(page.url()).toContain('resumeSessionId')
  await qem.waitFor('the greeting', async () => (await peer.readEvents()).length === 1)
  expect(await peer.readEvents()).toMatchObject([
    { type: 'session.commentary.append', content: 'Hello! What can I help you with?' },
  ])
  await qem.waitFor('the user', async () => (await peer.measureSound()) > 0.0001)

  await page.getByRole('button', { name: 'Mute microphone' }).click()
  await page.getByRole('button', { name: 'Unmute microphone' }).waitFor()
  await qem.waitFor('silence', async () => (await peer.measureSound()) < 0.000001)

  await button().click()
  await reachPhase('idle')
  expect(peer.countEnds()).toBe(1)
})

test('a microphone that the user allows only after the stop is switched off again', async () => {
  const ends = peer.countEnds()
  const question = await page.evaluateHandle(() => {
    let allow = () => {}
    const allowed = new Promise<void>((resolve) => {
      allow = resolve
    })
    const { mediaDevices } = navigator
    const { getUserMedia } = mediaDevices
    const microphone = new Promise<MediaStreamTrack | undefined>((resolve) => {
      mediaDevices.getUserMedia = async (constraints) => {
        mediaDevices.getUserMedia = getUserMedia
        await allowed
        const stream = await mediaDevices.getUserMedia(constraints)
        resolve(stream.getTracks()[0])
        return stream
      }
    })
    return { allow, microphone }
  })
  await button().click()
  await reachPhase('connecting')
  await button().click()
  await reachPhase('idle')
  await question.evaluate(({ allow }) => allow())
  await qem.waitFor('the microphone to end', () =>
    question.evaluate(async ({ microphone }) => (await microphone)?.readyState === 'ended'),
  )
  expect(peer.countEnds()).toBe(ends)
})

test('leaving the chat or closing the window ends the conversation', async () => {
  const ends = peer.countEnds()
  await button().click()
  await reachPhase('live')
  await page.evaluate(() => {
    location.hash = '#/settings'
  })
  await qem.waitFor('the end', () => peer.countEnds() === ends + 1)
  await page.goBack()
  await button().click()
  await reachPhase('live')
  await qem.act('close', '')
  await reachPhase('idle')
  expect(peer.countEnds()).toBe(ends + 2)
  await qem.act('tray', 'Show Window')
})

test('a conversation in another window ends the one in this window', async () => {
  await button().click()
  await reachPhase('live')
  await page.evaluate(() => void hostBridge.createChatWindow({}))
  const other = await qem.waitForPage((opened) => opened !== page)
  await other.getByTestId('live-voice-button').filter({ visible: true }).click()
  await reachPhase('idle')
  await other.close()
})

test('a lost connection to the agent ends the conversation', async () => {
  await button().click()
  await reachPhase('live')
  for (const pid of qem.backendPids()) process.kill(pid, 'SIGKILL')
  await page.getByTestId('live-voice-mute-button').waitFor({ state: 'detached' })
  expect(await page.locator('[data-phase=live], [data-phase=stopping]').count()).toBe(0)
})
