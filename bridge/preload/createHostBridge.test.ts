import { EventEmitter } from 'node:events'
import { expect, test, vi } from 'vitest'
import type { Reply } from '../channel'
import { defaultSettings } from '../settings'
import type { WindowConfig } from '../windowConfig'
import { createAppConfig } from './appConfig'
import { createHostBridge } from './createHostBridge'
import { HostEventSubscriptions } from './hostEventSubscriptions'
import { memberCalls } from './memberCalls'

function setUp(answers: Record<string, unknown> = {}, config: WindowConfig = {}) {
  const storage = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (name: string) => storage.get(name) ?? null,
    removeItem: (name: string) => storage.delete(name),
  })
  const host = Object.assign(new EventEmitter(), {
    invoke: vi.fn(async (channel: string): Promise<Reply<unknown>> => {
      const answer = answers[channel]
      return answer instanceof Error ? { error: answer.message } : { value: answer }
    }),
    send: vi.fn(),
    sendSync: vi.fn((channel: string) => answers[channel]),
  })
  // As in the runtime, each call gets a new wrapper around the page's function.
  const originals = new WeakMap<object, unknown>()
  const crossing = <Listener extends (...values: never[]) => void>(listener: Listener) => {
    const wrapper = ((...values) => listener(...values)) as Listener
    originals.set(wrapper, listener)
    return wrapper
  }
  const original = (wrapper: unknown) => originals.get(Object(wrapper))
  const events = new HostEventSubscriptions(host, (one, other) => original(one) === original(other))
  const calls = memberCalls(host)
  const bridge = createHostBridge(calls, events, config, {
    platform: 'linux',
    arch: 'x64',
    getPathForFile: () => '',
  })
  const fromHost = (name: string, ...values: unknown[]) =>
    host.emit(name, 'runtime event', ...values)
  return { bridge, calls, crossing, fromHost, host, storage }
}

test("a request resolves with the host's answer or rejects with its error text", async () => {
  const { bridge, host } = setUp({
    'list-files': ['a.txt'],
    'aqo:login': new Error('Wrong password'),
  })
  expect(await bridge.listFiles('/tmp', '.txt')).toEqual(['a.txt'])
  expect(host.invoke).toHaveBeenCalledWith('list-files', '/tmp', '.txt')
  const login = { server: '', account: '', password: '' }
  await expect(bridge.aqoLogin(login)).rejects.toThrow(/^Wrong password$/)
})

test('a listener gets events until the page removes the same function', () => {
  const { bridge, crossing, fromHost } = setUp()
  const heard = vi.fn()
  const other = vi.fn()
  bridge.on('open-session', crossing(heard))
  bridge.on('open-session', crossing(other))
  fromHost('open-session', 'one')
  bridge.off('open-session', crossing(heard))
  bridge.emit('open-session', 'two')
  expect(heard.mock.calls).toEqual([[expect.anything(), 'one']])
  expect(other.mock.calls.map(([, sessionId]) => sessionId)).toEqual(['one', 'two'])
  expect(heard).not.toHaveBeenCalledWith('runtime event', 'one')

  const onAqo = vi.fn()
  bridge.onAqoSessionEvent(crossing(onAqo))
  fromHost('aqo-session-event', { type: 'unread', count: 1 })
  bridge.offAqoSessionEvent(crossing(onAqo))
  fromHost('aqo-session-event', { type: 'unread', count: 2 })
  expect(onAqo.mock.calls).toEqual([[{ type: 'unread', count: 1 }]])
})

test("subscribing twice takes two unsubscribes, and a failing listener doesn't stop the others", () => {
  const { bridge, fromHost } = setUp()
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  const heard = vi.fn()
  bridge.onSettingsChanged(() => {
    throw new Error('broken')
  })
  const stop = bridge.onSettingsChanged(heard)
  bridge.onSettingsChanged(heard)
  stop()
  fromHost('setting-changed', { key: 'theme', value: 'dark' })
  expect(heard.mock.calls).toEqual([[{ key: 'theme', value: 'dark' }]])
  expect(logged).toHaveBeenCalled()
})

test.each([
  ['useSystemTheme', 'use_system_theme', 'false', false],
  ['theme', 'theme', 'dark', 'dark'],
  ['theme', 'theme', 'aura', 'from the host'],
  ['responseStyle', 'response_style', 'detailed', 'detailed'],
  ['seenAnnouncementIds', 'seenAnnouncementIds', '["a"]', ['a']],
  ['seenAnnouncementIds', 'seenAnnouncementIds', 'null', 'from the host'],
] as const)('%s kept in the page as %s = %s reads as %j', async (key, name, text, value) => {
  const { bridge, storage } = setUp({ 'get-setting': 'from the host' })
  storage.set(name, text)
  expect(await bridge.getSetting(key)).toEqual(value)
  await bridge.setSetting(key, defaultSettings[key])
  expect(await bridge.getSetting(key)).toBe('from the host')
})

test('a setting falls back on its default when the host fails', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { bridge } = setUp({ 'get-setting': new Error('no host') })
  expect(await bridge.getSetting('language')).toBe('system')
})

test('the configuration always has the current locale', () => {
  const answers: Record<string, string | undefined> = { 'get-app-locale': 'de' }
  const { calls } = setUp(answers)
  const config = createAppConfig({ QEM_LOCALE: 'en', QEM_VERSION: '1' }, calls.getAppLocale)
  expect(config.get('QEM_LOCALE')).toBe('de')
  answers['get-app-locale'] = 'ja'
  expect(config.getAll()).toEqual({ QEM_LOCALE: 'ja', QEM_VERSION: '1' })
  answers['get-app-locale'] = undefined
  expect(config.get('QEM_LOCALE')).toBe('en')
})
