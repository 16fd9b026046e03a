import { randomUUID } from 'node:crypto'
import { setTimeout as delay } from 'node:timers/promises'
import { type Chromium, hasDisplay, startChromium } from './chromium'
import { chromiumSwitches } from './commandLine'
import type { DevTools, DevToolsSession } from './devTools'
import { systemPath } from './paths'
import { proxySwitches } from './proxy'
import { hasSingleInstanceLock } from './singleInstance'
import { tell } from './trace'

/** A Chromium window and the page in it. */
export interface Target {
  id: string
  page: DevToolsSession
  devTools: DevTools
  /** Resolves when the window has closed, whoever closed it. */
  closed: Promise<void>
  /** Calls `listener` whenever Chromium has let the page open a window. */
  onPopup(listener: () => void): void
}

interface Browser extends Chromium {
  /** Callbacks for windows that are opening, by the address they start with. */
  opening: Map<string, (targetId: string) => void>
  closing: Map<string, () => void>
  popups: Map<string, () => void>
}

/** Prefix of the first address of each window. A unique suffix tells the windows apart. */
export const firstPage = 'data:text/html,desktop-'

/** Chromium grants everything, since the session's permission handlers decide first. */
const everyPermission = [
  'audioCapture' as const,
  'videoCapture' as const,
  'geolocation' as const,
  'clipboardReadWrite' as const,
  'clipboardSanitizedWrite' as const,
]

let started: Promise<Browser> | undefined
let leaving = false

/**
 * Closes a popup that Chromium has opened. Other debuggers, such as a test's, pause new pages at their
 * start. If a paused one is closed, the page that opened it may stay paused and take no more clicks.
 */
async function closePopup(devTools: DevTools, targetId: string): Promise<void> {
  const root = devTools.session()
  try {
    const { sessionId } = await root.send('Target.attachToTarget', { targetId, flatten: true })
    await devTools.session(sessionId).send('Runtime.runIfWaitingForDebugger')
  } catch {
    // It has been closed already.
  }
  root.post('Target.closeTarget', { targetId })
}

async function startBrowser(isDirect: boolean): Promise<Browser> {
  const chromium = await startChromium({
    folder: systemPath('userData'),
    isAlone: hasSingleInstanceLock(),
    switches: [...(isDirect ? ['--no-proxy-server'] : proxySwitches()), ...chromiumSwitches()],
  })
  const opening: Browser['opening'] = new Map()
  const closing: Browser['closing'] = new Map()
  const popups: Browser['popups'] = new Map()
  const root = chromium.devTools.session()

  root.on('Target.targetCreated', ({ targetInfo: { targetId, url, openerId } }) => {
    if (openerId) {
      // The host's window-open handler decides what to open instead.
      void closePopup(chromium.devTools, targetId)
      popups.get(openerId)?.()
    } else opening.get(url)?.(targetId)
  })
  root.on('Target.targetInfoChanged', ({ targetInfo: { targetId, url } }) =>
    opening.get(url)?.(targetId),
  )
  root.on('Target.detachedFromTarget', ({ sessionId }) => chromium.devTools.forget(sessionId))
  root.on('Target.targetDestroyed', ({ targetId }) => {
    closing.get(targetId)?.()
    closing.delete(targetId)
    popups.delete(targetId)
  })
  await root.send('Target.setDiscoverTargets', { discover: true, filter: [{ type: 'page' }] })
  await root.send('Browser.grantPermissions', { permissions: everyPermission })

  // The pages can't work without Chromium, so the application ends with it.
  chromium.exited.then(() => {
    if (leaving) return
    tell('Chromium has ended, and Qem with it.')
    process.exit(1)
  })
  return { ...chromium, opening, closing, popups }
}

/** Opens a window on an empty page. Only the first one decides whether there is a proxy. */
export async function openTarget({ isDirect }: { isDirect: boolean }): Promise<Target> {
  started ??= startBrowser(isDirect).catch((error) => {
    tell(String(error))
    process.exit(1)
  })
  const browser = await started
  const { devTools, closing, popups } = browser
  const root = devTools.session()
  const { targetId } = hasDisplay
    ? await openOnDisplay(browser)
    : await root.send('Target.createTarget', { url: 'about:blank', newWindow: true })
  const closed = new Promise<void>((resolve) => closing.set(targetId, resolve))
  const { sessionId } = await root.send('Target.attachToTarget', { targetId, flatten: true })
  return {
    id: targetId,
    page: devTools.session(sessionId),
    devTools,
    closed,
    onPopup: (listener) => popups.set(targetId, listener),
  }
}

function openOnDisplay({ opening, openWindow }: Browser): Promise<{ targetId: string }> {
  const url = firstPage + randomUUID()
  return new Promise((resolve) => {
    opening.set(url, (targetId) => {
      opening.delete(url)
      resolve({ targetId })
    })
    openWindow(url)
  })
}

/** Closes Chromium gracefully, so that it writes the pages' storage to disk first. */
export async function closeBrowser(): Promise<void> {
  leaving = true
  if (!started) return
  const { devTools, exited } = await started
  devTools.session().post('Browser.close')
  await Promise.race([exited, delay(5000)])
}
