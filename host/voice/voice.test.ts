import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import * as buildSettings from '../../bridge/buildSettings'
import { defaultSettings, type KestroVoice } from '../../bridge/settings'
import { servePlatform } from '../../dev/platforms/platform'
import { createVoiceGateway } from '../../dev/platforms/voice/voiceGateway'
import { testFolder } from '../testFolder'
import { answerRequests } from '../web/testServers'
import { listVoiceGatewayVoices } from './listVoices'
import { ensureTtsClientId } from './register'
import { synthesizeVoiceText } from './synthesize'
import { extractTranscript, transcribeVoiceSegment } from './transcribe'

const language = vi.hoisted(() => ({ current: '' }))
vi.mock('../settings/appLocale', () => ({ appLocale: () => language.current }))

let sent: ReturnType<typeof answerRequests>
const paths = () => sent.mock.calls.map(([address]) => new URL(address).pathname)

let gateway: string
/** Built-in servers that are online. The stand-in answers for them. */
let reachable: string[]

beforeEach(async () => {
  const served = await servePlatform(createVoiceGateway(), 0)
  onTestFinished(served.close)
  gateway = served.address
  reachable = []
  language.current = 'zh-CN'
  sent = answerRequests((address, request) => {
    const { origin, pathname, search } = new URL(address)
    if (origin !== gateway && !reachable.includes(origin)) {
      throw new Error('net::ERR_CONNECTION_REFUSED')
    }
    return fetch(`${gateway}${pathname}${search}`, request)
  })
})

const voice = (change: Partial<KestroVoice> = {}): KestroVoice => ({
  ...defaultSettings.kestroVoice,
  asrUrl: `${gateway}/extract_text?text=hello  there`,
  ttsBaseUrl: `${gateway}/`,
  ttsClientId: 'desk',
  ...change,
})
const account = () => ({
  asrAuthUrl: gateway,
  asrAuthUsername: 'partner',
  asrAuthPassword: 'partner',
})
const builtIn = { asrUrl: '', ttsBaseUrl: '' }
const recording = { audioBase64: btoa('sound') }

test('a sign-in is reused until the gateway refuses its token, then repeated once', async () => {
  const transcribe = () => transcribeVoiceSegment(voice(account()), recording, false)
  expect(await transcribe()).toBe('hello there')
  expect(await transcribe()).toBe('hello there')
  expect(paths()).toEqual(['/api/auth/login', '/extract_text', '/extract_text'])

  await fetch(`${gateway}/expire`)
  sent.mockClear()
  expect(await Promise.all([transcribe(), transcribe()])).toEqual(['hello there', 'hello there'])

  await fetch(`${gateway}/expire`)
  sent.mockClear()
  const speech = await synthesizeVoiceText(
    voice({ ...account(), ttsApiPath: 'api/ai/tts' }),
    'Hi',
    false,
  )
  expect(speech).toMatchObject({ mimeType: 'audio/wav' })
  expect(atob(speech.audioBase64)).toMatch(/^RIFF/)
  expect(paths()).toEqual(['/api/ai/tts', '/api/auth/login', '/api/ai/tts'])
})

test('no error message contains a password or token, whatever the gateway answers', async () => {
  const transcribe = (change: Partial<KestroVoice>) =>
    transcribeVoiceSegment(voice(change), recording, false)
  await expect(transcribe({ ...account(), asrAuthPassword: 'se"same' })).rejects.toThrow(
    'Wrong user name or password: partner, ***',
  )
  await expect(transcribe({ asrToken: ' sesame ' })).rejects.toThrow(
    'ASR HTTP 401: {"message":"Unknown: Bearer ***"}',
  )
  expect(paths()).toEqual(['/api/auth/login', '/extract_text'])
  sent.mockRejectedValueOnce(new TypeError('"Bearer se\nsame" is no header value'))
  await expect(transcribe({ asrToken: 'se\nsame' })).rejects.not.toThrow('same')
})

test('the built-in service is for signed-in users, and has a fallback server', async () => {
  const transcribe = (isSignedIn: boolean) =>
    transcribeVoiceSegment(voice(builtIn), recording, isSignedIn)
  await expect(transcribe(false)).rejects.toThrow('语音服务未启用')
  await expect(transcribe(true)).rejects.toThrow(
    `ASR 主用与备用入口均不可达（${buildSettings.voiceService.recognition.join(' / ')}）。`,
  )
  reachable = [new URL(buildSettings.voiceService.recognition[1]).origin]
  expect(await transcribe(true)).toBe('5 bytes of audio/wav')
  await expect(
    transcribeVoiceSegment(voice({ asrUrl: 'http://gone.test/asr' }), recording, true),
  ).rejects.toThrow('ASR 服务不可达（http://gone.test/asr）。')
})

test.each([
  ['zh-Hant-HK', '语音服务未启用'],
  ['de', 'The voice service is not enabled. Sign in'],
])('in the language %s a missing sign-in is reported as "%s"', async (locale, reason) => {
  language.current = locale
  await expect(synthesizeVoiceText(voice(builtIn), 'Hi', false)).rejects.toThrow(reason)
})

test('speech is synthesized with the voice and speed from the settings', async () => {
  const settings = voice({ ttsVoiceId: ' low ', ttsSpeed: 0, ttsTrimLeadingMs: 12.6 })
  await synthesizeVoiceText(settings, ' Hi ', false)
  const [address, request] = sent.mock.lastCall ?? []
  expect(address).toBe(`${gateway}/v1/tts`)
  expect(request?.headers).toMatchObject({ 'X-KESTRO-CLIENT-ID': 'desk' })
  expect(JSON.parse(String(request?.body))).toEqual({
    text: 'Hi',
    voice_id: 'low',
    trim_leading_ms: 13,
  })
  expect(await listVoiceGatewayVoices(settings, false)).toEqual([
    { voiceId: 'low', name: 'Low hum' },
    { voiceId: 'high', name: 'High hum' },
  ])
})

test.each<[string, Partial<KestroVoice>, string]>([
  [' \n', {}, '没有可朗读的文本'],
  ['fail', {}, 'TTS 服务异常（HTTP 502）'],
  ['Hi', { ttsClientId: '' }, '{"message":"Who is asking?"}'],
  ['Hi', { ...builtIn, ttsApiPath: '/api/ai/tts' }, '网关模式需要填写自定义 TTS 地址'],
  ['Hi', { ttsBaseUrl: 'http://gone.test/' }, 'TTS 服务不可达（http://gone.test）。'],
])('synthesizing %j with %o fails with "%s"', async (text, change, reason) => {
  await expect(synthesizeVoiceText(voice(change), text, true)).rejects.toThrow(reason)
})

test.each([
  ['{"results":[],"data":{"text":"a"},"transcript":"b"}', 'a'],
  ['{"text":"","transcript":"b"}', ''],
  ['{"results":null}', ''],
  ['<|en|>Good<|laugh|> \n morning ', 'Good morning'],
])('the answer %j contains the text "%s"', (answer, text) => {
  expect(extractTranscript(answer)).toBe(text)
})

test('the id of an installation is created only once', () => {
  const folder = testFolder()
  vi.stubEnv('XDG_CONFIG_HOME', folder)
  const { ttsClientId } = ensureTtsClientId()
  expect(ttsClientId).toMatch(/^[\da-f-]{36}$/)
  expect(ensureTtsClientId().ttsClientId).toBe(ttsClientId)
  expect(readFileSync(join(folder, 'Qem', 'settings.json'), 'utf8')).toContain(ttsClientId)
})
