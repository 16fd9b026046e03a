import { type ChildProcess, spawn } from 'node:child_process'
import { existsSync, readlinkSync, rmSync } from 'node:fs'
import { connect } from 'node:net'
import { delimiter, join } from 'node:path'
import type { Duplex } from 'node:stream'
import { setTimeout as delay } from 'node:timers/promises'
import { hasSandbox } from '../../scripts/hasSandbox.mjs'
import { DevTools } from './devTools'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

export const hasDisplay =
  process.platform !== 'linux' || Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY)

interface ChromiumOptions {
  /** The folder in which profiles are created. */
  folder: string
  /** True when no other instance of the application can use the folder. */
  isAlone: boolean
  switches: string[]
}

export interface Chromium {
  devTools: DevTools
  exited: Promise<void>
  /** Opens a window without tabs and address bar. */
  openWindow(url: string): void
}

export async function startChromium(options: ChromiumOptions): Promise<Chromium> {
  const program = findChromium()
  const profile = await chooseProfile(options)
  const common = [
    `--user-data-dir=${profile}`,
    '--no-first-run',
    // `--test-type` hides the warning about the missing sandbox.
    ...(hasSandbox() ? [] : ['--no-sandbox', '--test-type']),
  ]
  const chromium = spawn(program, [...common, ...switches(), ...options.switches], {
    stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
  })
  const [, , , output, input] = chromium.stdio
  const devTools = new DevTools(output as Duplex, input as Duplex)
  const exited = new Promise<void>((resolve) => chromium.once('exit', () => resolve()))
  await isAnswering(chromium, devTools)
  return {
    devTools,
    exited,
    openWindow(url) {
      // The running Chromium opens the window, and this second process exits at once.
      spawn(program, [...common, `--app=${url}`], { stdio: 'ignore' })
    },
  }
}

async function isAnswering(chromium: ChildProcess, devTools: DevTools): Promise<void> {
  let complaints = ''
  chromium.stderr?.on('data', (chunk) => {
    complaints = `${complaints}${chunk}`.slice(-2000)
  })
  const failed = new Promise<never>((_resolve, reject) => {
    chromium.once('error', reject)
    chromium.once('exit', (code) =>
      reject(new Error(`Chromium ended with ${code} before it answered:\n${complaints}`)),
    )
  })
  await Promise.race([devTools.session().send('Browser.getVersion'), failed])
}

export function findChromium(): string {
  if (process.env.QEM_CHROMIUM) return process.env.QEM_CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  const found = names
    .flatMap((name) => folders.map((folder) => join(folder, name)))
    .find((path) => existsSync(path))
  if (!found) throw new Error('No Chromium found: install one, or name it in QEM_CHROMIUM.')
  return found
}

function switches(): string[] {
  return [
    '--remote-debugging-pipe',
    '--no-startup-window',
    '--no-default-browser-check',
    '--allow-file-access-from-files',
    '--autoplay-policy=no-user-gesture-required',
    // Wayland windows can't be hidden and shown from outside, but those of XWayland can.
    ...(process.env.DISPLAY ? ['--ozone-platform=x11'] : []),
    '--disable-popup-blocking',
    // Windows in the background run at full speed, as the application expects.
    '--disable-background-timer-throttling',
    '--disable-backgrounding-occluded-windows',
    '--disable-renderer-backgrounding',
    // No browser features: updates, reports, hints, translations or saved passwords.
    '--disable-background-networking',
    '--disable-breakpad',
    '--disable-component-update',
    '--disable-default-apps',
    '--disable-domain-reliability',
    '--disable-extensions',
    '--disable-features=Translate,MediaRouter,OptimizationHints',
    '--disable-search-engine-choice-screen',
    '--disable-sync',
    '--hide-crash-restore-bubble',
    '--password-store=basic',
    '--use-mock-keychain',
    // Containers often provide too little shared memory.
    '--disable-dev-shm-usage',
    ...(hasDisplay
      ? []
      : [
          '--headless',
          '--mute-audio',
          '--use-fake-device-for-media-stream',
          '--use-fake-ui-for-media-stream',
        ]),
  ]
}

/**
 * Chooses the same profile folder for each run, so that pages find their storage again. An instance
 * that runs beside another one gets its own, because Chromium would hand its windows over to the
 * process that holds the profile.
 */
async function chooseProfile({ folder, isAlone }: ChromiumOptions): Promise<string> {
  for (let number = 1; ; number += 1) {
    const profile = join(folder, number === 1 ? 'Chromium' : `Chromium ${number}`)
    // The Chromium of the previous run may still be writing.
    const deadline = Date.now() + (isAlone ? 10_000 : 0)
    do {
      if (!(await isInUse(profile))) return profile
      await delay(100)
    } while (Date.now() < deadline)
  }
}

async function isInUse(profile: string): Promise<boolean> {
  let socket: string
  try {
    socket = readlinkSync(join(profile, 'SingletonSocket'))
  } catch {
    return false
  }
  const answers = await new Promise<boolean>((resolve) => {
    const connection = connect(socket)
    connection.once('connect', () => resolve(true)).once('error', () => resolve(false))
    connection.once('connect', () => connection.destroy())
  })
  // In a new container, locks left by a killed Chromium would keep the next one from starting.
  if (!answers) {
    for (const name of ['Lock', 'Socket', 'Cookie']) {
      rmSync(join(profile, `Singleton${name}`), { force: true })
    }
  }
  return answers
}
