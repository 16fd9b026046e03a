/*
 * Runs the updater and installer against a local release site, so that finding, downloading,
 * checking and storing a release are tried over HTTP with files on disk. An environment variable
 * holds the manifest's address, and its query picks the version and the fault; each test begins
 * with 5.0.0 on offer. The helper builds an updater for 4.0.0 and records what it tells. Tests
 * that need a finished download wait for its event after the check, before they look at the
 * folder. The update state belongs to the module, so the updaters of all tests share it.
 */
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { mkdir } from 'node:fs/promises'
import { join } from 'node:path'
import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { servePlatform } from '../../dev/platforms/platform'
import { releasedProgram } from '../../dev/platforms/releases/releaseFiles'
import { releaseSite } from '../../dev/platforms/releases/releaseSite'
import { testFolder } from '../testFolder'
import { Installer } from './install/installer'
import type { RunningApplication } from './runningApplication'
import { Updater } from './updater'
import { updateState } from './updateState'

const site = await servePlatform(releaseSite, 0)
afterAll(() => site.close())

/**
 * The address is read again for each fetch, so a test can change the release between two checks of
 * the same updater.
 */
const release = (query: string) =>
  vi.stubEnv('QEM_RELEASE_MANIFEST', `${site.address}/qem/release.json?${query}`)

beforeEach(() => void release('version=5.0.0'))

/** Creates an updater for version 4.0.0 and records its events. */
function createUpdater(more: Partial<RunningApplication> = {}) {
  const folder = join(testFolder(), 'updates')
  const application: RunningApplication = {
    version: '4.0.0',
    packaged: true,
    platform: 'linux',
    arch: 'x64',
    processId: process.pid,
    program: join(folder, '..', 'qem'),
    isReadOnly: false,
    updatesFolder: folder,
    ...more,
  }
  const events: [string, unknown][] = []
  const notices: string[] = []
  const updater = new Updater(application, {
    tell: (event, data) => events.push([event, data]),
    notify: (notice, version) => notices.push(`${notice} ${version}`),
  })
  // Waits until an event of this name is recorded and returns its data. It finds the first one,
  // even if that came before the call, so it can't be used to wait for a second event of the same
  // name.
  const next = (event: string) =>
    vi.waitFor(() => {
      const found = events.find(([name]) => name === event)
      if (!found) throw new Error(`No ${event} among ${events.map(([name]) => name)}`)
      return found[1]
    })
  // The folder may not exist yet, which counts as having no files.
  const files = () => (existsSync(folder) ? readdirSync(folder) : [])
  return { updater, application, folder, events, notices, next, files }
}

test('a newer release is found, downloaded with progress, checked and offered', async () => {
  const { updater, folder, next, notices, events, files } = createUpdater()
  await updater.check('scheduled')
  expect(await next('update-available')).toEqual({
    version: '5.0.0',
    notes: 'Qem 5.0.0\nA release to try updates with',
    autoDownload: true,
    jump: false,
    downgrade: false,
  })
  expect(await next('update-downloaded')).toEqual({ version: '5.0.0', silent: false })

  const progress = events.filter(([event]) => event === 'download-progress')
  // One event could be just the final 100 percent, so at least two are needed to show progress on
  // the way.
  expect(progress.length).toBeGreaterThan(1)
  expect(progress.at(-1)?.[1]).toEqual({
    percent: 100,
    transferred: 3_000_000,
    total: 3_000_000,
  })
  // The exact list also shows that no partial file was left beside the build.
  expect(files()).toEqual(['Qem-5.0.0.AppImage'])
  const file = readFileSync(join(folder, 'Qem-5.0.0.AppImage'))
  expect(file.equals(releasedProgram('5.0.0'))).toBe(true)
  expect(notices).toEqual(['available 5.0.0', 'ready 5.0.0'])
  expect(updateState.get()).toEqual({
    updateAvailable: true,
    latestVersion: '5.0.0',
    downloadStatus: 'downloaded',
    downloadProgress: 100,
  })
  // The second check finds the same build again and must report it silently, since this release
  // was already announced.
  await updater.check('scheduled')
  expect(events.at(-1)).toEqual(['update-downloaded', { version: '5.0.0', silent: true }])
})

// Each fault stops the download at a different point: its length, its checksum, its HTTP status or
// its address. None may leave a file that a later check could take for a finished build.
test.each([
  ['cut', /^Download incomplete: \d+\/3000000 bytes$/],
  ['checksum', /^Checksum mismatch — download corrupted\.$/],
  ['missing', /^HTTP 404 downloading update$/],
  ['insecure', /^Downloads must come over https:, not from http:\/\/mirror\.example/],
])('a download with the fault "%s" reports it and leaves no files', async (fault, text) => {
  const { updater, next, files } = createUpdater()
  release(`version=5.0.0&fault=${fault}`)
  await updater.check('scheduled')
  expect(await next('error')).toMatch(text)
  expect(files()).toEqual([])
  expect(updateState.get()?.downloadStatus).toBe('idle')
})

test('a redirect to a secure address is followed', async () => {
  release('version=5.0.0&fault=moved')
  const { updater, next } = createUpdater()
  await updater.check('scheduled')
  await next('update-downloaded')
})

test('partial files of an earlier run are removed, but not those of a running download', async () => {
  // The download has to last beyond its first progress event. Otherwise the second removal would
  // find nothing in progress and the test would prove nothing.
  release('version=5.0.0&seconds=0.5')
  const { updater, folder, next, files } = createUpdater()
  await mkdir(folder)
  writeFileSync(join(folder, 'Qem-4.9.0.AppImage.part'), 'half')
  updater.download.removeLeftovers()
  expect(files()).toEqual([])

  await updater.check('scheduled')
  await next('download-progress')
  // If this took away the partial file in use, the download couldn't finish and the wait below
  // would fail.
  updater.download.removeLeftovers()
  await next('update-downloaded')
})

test('a failed download is tried again after some minutes', async () => {
  // Only these two functions are faked, and their clock also moves along with real time. Short
  // timers therefore still fire during the HTTP requests, while the long wait for the retry can be
  // skipped.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  onTestFinished(() => void vi.useRealTimers())
  let broken = true
  // A server of its own lets the test repair the download halfway. The manifest is served normally
  // throughout, so only the build's address answers 503.
  const recovering = await servePlatform(
    {
      answer(request, response) {
        if (broken && request.url?.includes('AppImage')) response.writeHead(503).end()
        else releaseSite.answer(request, response)
      },
    },
    0,
  )
  onTestFinished(recovering.close)
  vi.stubEnv('QEM_RELEASE_MANIFEST', `${recovering.address}/qem/release.json`)
  const { updater, next } = createUpdater()
  await updater.check('scheduled')
  expect(await next('error')).toBe('HTTP 503 downloading update')
  broken = false
  // No further check is made, so the download that succeeds now must be the updater's own retry.
  await vi.advanceTimersByTimeAsync(5 * 60_000)
  await next('update-downloaded')
})

test('a download that keeps failing starts by itself only once a day', async () => {
  // With performance faked too, time measured by performance.now() jumps together with the timers.
  vi.useFakeTimers({
    toFake: ['setTimeout', 'clearTimeout', 'performance'],
    shouldAdvanceTime: true,
  })
  onTestFinished(() => void vi.useRealTimers())
  release('version=5.0.0&fault=missing')
  const { updater, events } = createUpdater()
  const checkAgain = async () => {
    await updater.check('scheduled')
    // Events pile up over the whole test, so the last offer is the one that belongs to this check.
    return events.findLast(([event]) => event === 'update-available')?.[1]
  }
  await updater.check('scheduled')
  // The first try and six retries, five minutes apart, make seven errors. The check inside each
  // round must not start a download of its own, which would add an error too many.
  for (let tries = 1; tries <= 7; tries += 1) {
    await vi.waitFor(() =>
      expect(events.filter(([event]) => event === 'error')).toHaveLength(tries),
    )
    expect(await checkAgain()).toMatchObject({ autoDownload: false })
    await vi.advanceTimersByTimeAsync(5 * 60_000)
  }
  expect(await checkAgain()).toMatchObject({ autoDownload: false })
  // After a day the next check may download by itself again, and that attempt causes the eighth
  // error.
  await vi.advanceTimersByTimeAsync(24 * 60 * 60_000)
  expect(await checkAgain()).toMatchObject({ autoDownload: true })
  // This download must not run on while the test's folder is removed.
  await vi.waitFor(() => expect(events.filter(([event]) => event === 'error')).toHaveLength(8))
})

// The manifest has no build for aix, so this release can be found but not downloaded.
test('a release without a build for this computer does not block the next one', async () => {
  const { updater, application, next } = createUpdater({ platform: 'aix' })
  await updater.check('scheduled')
  expect(await updater.downloadChosen()).toEqual({
    success: false,
    error: 'No download available for this platform',
  })
  // The updater holds this same object, so the change reaches it without creating a new one.
  application.platform = 'linux'
  await updater.check('scheduled')
  await next('update-downloaded')
})

test('an older release is only offered by a manual check, and installed if the user chose it', async () => {
  release('version=3.2.1')
  const { updater, application, folder, events } = createUpdater()
  await mkdir(folder)
  // The older build already lies on disk, so the test also shows that its mere presence causes
  // neither an event nor an install on quit.
  writeFileSync(join(folder, 'Qem-3.2.1.AppImage'), releasedProgram('3.2.1'))
  await updater.check('scheduled')
  expect(events).toEqual([])

  await updater.check('manual')
  // 3.2.1 is below the running 4.0.0, so it is marked as a downgrade and waits for the user's
  // decision.
  const offer = { version: '3.2.1', autoDownload: false, jump: true, downgrade: true }
  expect(events).toEqual([['update-available', expect.objectContaining(offer)]])
  const installer = new Installer(updater)
  expect(await installer.installOnQuit()).toBe(false)

  expect(await updater.downloadChosen()).toEqual({ success: true, error: null })
  application.packaged = false
  expect(await installer.install()).toEqual({ success: true, error: null })
})

test('a build on disk is offered without a download, unless it is damaged', async () => {
  const { updater, folder, events } = createUpdater()
  await mkdir(folder)
  writeFileSync(join(folder, 'Qem-5.0.0.AppImage'), releasedProgram('5.0.0'))
  await updater.check('startup')
  // The exact list rules out an offer or any progress, so the file on disk was used as it was.
  expect(events).toEqual([['update-downloaded', { version: '5.0.0', silent: false }]])

  const damaged = createUpdater()
  await mkdir(damaged.folder)
  // Four bytes can't be the released program, so the updater has to fetch it again and replace the
  // file.
  writeFileSync(join(damaged.folder, 'Qem-5.0.0.AppImage'), 'half')
  await damaged.updater.check('startup')
  await damaged.next('update-downloaded')
  expect(readFileSync(join(damaged.folder, 'Qem-5.0.0.AppImage'))).toHaveLength(3_000_000)
})

test.each([false, true])('a withdrawn release is not installed, chosen: %s', async (isChosen) => {
  const { updater, next, files } = createUpdater()
  await updater.check('scheduled')
  await next('update-downloaded')
  if (isChosen) await updater.downloadChosen()
  // The site now names the running version, which withdraws 5.0.0. The file must go even if the
  // user had chosen it.
  release('version=4.0.0')
  await updater.check('scheduled')
  expect(await new Installer(updater).installOnQuit()).toBe(false)
  expect(files()).toEqual([])
})

test('an answer without a release is an error and keeps the download', async () => {
  const { updater, next, files } = createUpdater()
  await updater.check('scheduled')
  await next('update-downloaded')
  // This is valid JSON that holds no release. It must not be mistaken for a withdrawal, which
  // would delete the build.
  const empty = await servePlatform({ answer: (_, response) => response.end('{"data":null}') }, 0)
  onTestFinished(empty.close)
  vi.stubEnv('QEM_RELEASE_MANIFEST', empty.address)
  expect(await updater.check('manual')).toBe(`No release at ${empty.address}`)
  expect(files()).toEqual(['Qem-5.0.0.AppImage'])
  expect(updateState.get()?.updateAvailable).toBe(true)
})

test('an installed update removes its installer', async () => {
  // The running version equals the build on disk, as it does after an update, so the file is of no
  // more use.
  const { updater, folder, files } = createUpdater({ version: '5.0.0' })
  await mkdir(folder)
  writeFileSync(join(folder, 'Qem-5.0.0.AppImage'), releasedProgram('5.0.0'))
  await updater.check('startup')
  expect(files()).toEqual([])
})

test('a build of an earlier run without a version in its name is downloaded again', async () => {
  const { updater, folder } = createUpdater()
  await mkdir(folder)
  // Both files get the same 4.0.0 bytes and the build carries no checksum, so only the version in
  // the name can decide.
  const takes = (fileName: string) => {
    writeFileSync(join(folder, fileName), releasedProgram('4.0.0'))
    return updater.download.takeFromDisk({ version: '5.0.0', address: '', fileName })
  }
  expect(await takes('Qem.AppImage')).toBe(false)
  expect(await takes('Qem-5.0.0.AppImage')).toBe(true)
})

test('a manual check reports when there is nothing new, and errors', async () => {
  release('version=4.0.0')
  const { updater, events } = createUpdater()
  expect(await updater.check('manual')).toBe(null)
  release('fault=down')
  // The message goes on with the site's address, so only its start is compared.
  const text = expect.stringMatching(/^HTTP 503 fetching http/)
  expect(await updater.check('manual')).toEqual(text)
  // A manual check reports its outcome as an event too, besides returning the error or null.
  expect(events).toEqual([
    ['update-not-available', { version: '4.0.0' }],
    ['error', text],
  ])
})
