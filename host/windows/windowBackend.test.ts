import { app, BrowserWindow, dialog } from 'electron'
import { beforeEach, expect, test, vi } from 'vitest'
import { type AppSettings, defaultSettings, type ExternalQemd } from '../../bridge/settings'
import { shownNotifications } from '../../dev/desktop/notification'
import { restartApplication } from '../app/exitOrRestart'
import { backendLeases, leaseExternalBackend, leaseLocalBackend } from '../backend/backends'
import { leaseWindowBackend } from './windowBackend'

const stored = vi.hoisted(() => ({ settings: {} as AppSettings }))

vi.mock('../app/exitOrRestart', () => ({ restartApplication: vi.fn() }))
vi.mock('../backend/backends', () => ({
  backendLeases: { hasRunning: vi.fn(() => false) },
  leaseLocalBackend: vi.fn(async ({ dir }) => ({ lease: 'local', workingDir: dir })),
  leaseExternalBackend: vi.fn(async () => ({ outcome: 'leased', lease: 'external' })),
  disableExternalBackend: () => {
    stored.settings.externalQemd.enabled = false
  },
}))
vi.mock('../settings/settings', () => ({
  loadSettings: () => stored.settings,
  updateSettings: (change: (settings: AppSettings) => void) => change(stored.settings),
}))

const site = { enabled: true, url: 'https://site.test', secret: 'key', workingDir: '/srv' }
const quit = vi.spyOn(app, 'quit').mockReturnValue()
const windows = vi.spyOn(BrowserWindow, 'getAllWindows').mockReturnValue([])
const ask = vi.spyOn(dialog, 'showMessageBox')

/** Makes the user press the button with this label. Other dialogs are dismissed. */
const press = (label: string) =>
  ask.mockImplementation(async (options: { buttons?: string[]; cancelId?: number }) => {
    const button = options.buttons?.indexOf(label) ?? -1
    return { response: button < 0 ? (options.cancelId ?? 0) : button, checkboxChecked: false }
  })

beforeEach(() => {
  vi.clearAllMocks()
  stored.settings = structuredClone(defaultSettings)
})

const configure = (externalQemd: ExternalQemd) => {
  stored.settings.externalQemd = { ...externalQemd }
}

test('a window works in the requested folder, or in that of the external backend', async () => {
  expect(await leaseWindowBackend('/home/ann')).toEqual({ lease: 'local', workingDir: '/home/ann' })
  configure(site)
  expect(await leaseWindowBackend('/home/ann')).toMatchObject({
    lease: 'external',
    workingDir: '/srv',
    external: { source: 'settings' },
  })
})

test.each([
  ['使用 /workspace 继续', { ...site, workingDir: ' ' }, 'external', '/workspace'],
  ['临时切回本机模式', { ...site, workingDir: ' ' }, 'local', '/home/ann'],
  [
    'Disable External Backend & Retry',
    { ...site, url: 'http://site.test', certFingerprint: 'AB' },
    'local',
    '/home/ann',
  ],
])('after "%s" the window opens', async (label, externalQemd, lease, workingDir) => {
  configure(externalQemd)
  press(label)
  expect(await leaseWindowBackend('/home/ann')).toMatchObject({ lease, workingDir })
  expect(ask).toHaveBeenCalledOnce()
  expect(quit).not.toHaveBeenCalled()
})

test('after a refused token the user can switch to the local backend, by a restart if nothing else is open', async () => {
  const refuse = () => {
    configure(site)
    vi.mocked(leaseExternalBackend).mockResolvedValueOnce({
      outcome: 'failed',
      baseUrl: site.url,
      failure: 'Secret key: refused',
      kind: 'unauthorized',
    })
  }
  press('切回本机后端并重启')
  refuse()
  windows.mockReturnValueOnce([{} as BrowserWindow])
  expect(await leaseWindowBackend('/home/ann')).toMatchObject({ lease: 'local' })
  refuse()
  const openWithMessage = leaseWindowBackend('/home/ann', undefined, true)
  expect(await openWithMessage).toMatchObject({ lease: 'local' })
  expect(restartApplication).not.toHaveBeenCalled()

  refuse()
  expect(await leaseWindowBackend()).toBeNull()
  expect(stored.settings.externalQemd.enabled).toBe(false)
  expect(restartApplication).toHaveBeenCalledOnce()
})

test('a window that opened while its backend started is closed before the error is shown', async () => {
  vi.mocked(leaseLocalBackend).mockRejectedValueOnce(new Error('no such program'))
  const window = { isDestroyed: () => false, destroy: vi.fn() }
  ask.mockImplementation(async () => {
    expect(window.destroy).toHaveBeenCalledOnce()
    return { response: 0, checkboxChecked: false }
  })
  const openWindow = vi.fn(() => window as unknown as BrowserWindow)
  expect(await leaseWindowBackend('/home/ann', openWindow)).toBeNull()
  expect(openWindow).toHaveBeenCalledWith('/home/ann')
  expect(ask).toHaveBeenCalledOnce()
})

test.each([
  ['Qem Failed to Start', 'OK', 'no such program', defaultSettings.externalQemd],
  ['External Backend Unreachable', '退出', 'no answer', site],
])(
  '"%s" quits the application only if no other window is open and no schedules run',
  async (title, label, detail, externalQemd) => {
    configure(externalQemd)
    vi.mocked(leaseLocalBackend).mockRejectedValue(new Error('no such program'))
    vi.mocked(leaseExternalBackend).mockResolvedValue({
      outcome: 'failed',
      baseUrl: site.url,
      failure: 'no answer',
      kind: 'unreachable',
    })
    press(label)
    windows.mockReturnValueOnce([{} as BrowserWindow])
    expect(await leaseWindowBackend()).toBeNull()
    vi.mocked(backendLeases.hasRunning).mockReturnValueOnce(true)
    expect(await leaseWindowBackend()).toBeNull()
    expect(quit).not.toHaveBeenCalled()
    expect(await leaseWindowBackend()).toBeNull()
    expect(quit).toHaveBeenCalledOnce()
    expect(ask.mock.lastCall?.[0]).toMatchObject({ title, detail: expect.stringContaining(detail) })
  },
)

test('a notification names a site that takes long to answer', async () => {
  vi.useFakeTimers()
  configure(site)
  vi.mocked(leaseExternalBackend).mockImplementationOnce(async () => {
    await new Promise((resolve) => setTimeout(resolve, 5000))
    return { outcome: 'misconfigured', message: 'No' }
  })
  press('Quit')
  const opened = leaseWindowBackend()
  await vi.advanceTimersByTimeAsync(999)
  expect(shownNotifications).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(shownNotifications).toMatchObject([{ body: 'Connecting to https://site.test …' }])
  await vi.advanceTimersByTimeAsync(4000)
  await opened
  expect(shownNotifications).toEqual([])
  vi.useRealTimers()
})
