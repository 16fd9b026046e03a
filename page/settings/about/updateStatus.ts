/*
 * Combines two sources into one store: the state the host reports when asked, and the events it
 * pushes. Commands show a provisional status, wait for the host's answer, then show either an
 * error or the host's state. Callers should run follow() first, because it attaches the listener
 * and reads the initial state.
 */
import type { UpdaterEvent } from '../../../bridge/records/updates'
import { createNewest } from '../../core/createNewest'
import { getErrorMessage } from '../../core/errors'
import { isRecord } from '../../core/isRecord'
import { createStore } from '../../core/store'
import { describeNetworkError } from '../describeNetworkError'

interface UpdaterState {
  status: 'idle' | 'checking' | 'downloading' | 'ready' | 'success' | 'error'
  /** Undefined until the first check. */
  isUpdateAvailable?: boolean
  latestVersion?: string
  error?: string
  /** Download progress in whole percent. */
  progress: number
}

const errorMs = 5000
const successMs = 3000

/**
 * Any other download status of the host counts as "idle" in showHostState.
 */
const statuses: Partial<Record<string, UpdaterState['status']>> = {
  downloading: 'downloading',
  downloaded: 'ready',
}

type Answer = Promise<{ error: string | null }>

/**
 * The state of updates as the page shows it. Messages such as errors show for some seconds, then
 * the host's state returns.
 */
export function createUpdateStatus() {
  const store = createStore<UpdaterState>({ status: 'idle', progress: 0 })
  /** Called for each change of the state, so that stale answers of the host are dropped. */
  const startChange = createNewest()
  let timer: ReturnType<typeof setTimeout> | undefined

  // With forMs the host's state is read back after that time; without it the change stays until
  // the next one. The old timer is cleared first, or an earlier message's timer would replace the
  // new state too soon.
  function show(change: Partial<UpdaterState>, forMs?: number) {
    startChange()
    clearTimeout(timer)
    store.set(change)
    if (forMs) timer = setTimeout(showHostState, forMs)
  }

  async function showHostState() {
    // Taken before the wait. If a progress event arrives while the host is still answering, its
    // show() makes this read stale and the result is dropped.
    const isNewest = startChange()
    // A failed read is treated like an empty state: idle, zero percent, availability unknown.
    const known = await hostBridge.getUpdateState().catch(() => null)
    if (!isNewest()) return
    const {
      updateAvailable,
      latestVersion,
      downloadStatus = '',
      downloadProgress = 0,
    } = known ?? {}
    const status = statuses[downloadStatus] ?? 'idle'
    const progress = status === 'ready' ? 100 : downloadProgress
    show({ status, progress, isUpdateAvailable: updateAvailable, latestVersion })
  }

  const fail = (error: string) => show({ status: 'error', error }, errorMs)

  /** Waits for the host's answer and shows a failure. Returns whether it succeeded. */
  async function ask(answer: Answer, fallback: string): Promise<boolean> {
    // A rejection and a returned error end up as the same string. The fallback keeps a rejection
    // without a message from passing as success.
    const { error } = await answer.catch((failure) => ({
      error: getErrorMessage(failure) || fallback,
    }))
    if (error) fail(describeNetworkError(error, fallback))
    else await showHostState()
    return !error
  }

  function onEvent({ event, data }: UpdaterEvent) {
    // Event data is checked at run time. Without a text version, the one already stored is kept.
    const { version, percent } = isRecord(data) ? data : {}
    const latestVersion = typeof version === 'string' ? version : store.get().latestVersion
    switch (event) {
      case 'update-available':
        // Sets the store directly, so the status, a running timer and a pending host read are left
        // alone.
        return store.set({ isUpdateAvailable: true, latestVersion })
      case 'update-not-available':
        return show({ status: 'idle', isUpdateAvailable: false })
      case 'download-progress':
        // 37.6 becomes 38; a missing or unreadable percentage becomes NaN and then 0.
        return show({ status: 'downloading', progress: Math.round(Number(percent)) || 0 })
      case 'update-downloaded':
        return show({ status: 'ready', progress: 100, isUpdateAvailable: true, latestVersion })
      case 'error':
        return fail(describeNetworkError(String(data || 'An error occurred'), 'An error occurred'))
    }
  }

  return {
    ...store,

    /** Follows the host's update events. Returns the function that stops it. */
    follow(): () => void {
      const listener = (_event: unknown, event: UpdaterEvent) => onEvent(event)
      hostBridge.on('updater-event', listener)
      void showHostState()
      // Besides removing the listener, this drops a host read still under way and cancels the
      // timer, so neither changes the store afterwards.
      return () => {
        hostBridge.off('updater-event', listener)
        startChange()
        clearTimeout(timer)
      }
    },

    async check() {
      // Read before asking, since the answer overwrites the flag. The success message needs it to
      // be false before the check and no update after it.
      const wasUpToDate = store.get().isUpdateAvailable === false
      show({ status: 'checking', progress: 0 })
      const isDone = await ask(hostBridge.checkForUpdates(), 'Failed to check for updates')
      if (!isDone) return console.error('Error checking for updates:', store.get().error)
      const { status, isUpdateAvailable } = store.get()
      if (wasUpToDate && status === 'idle' && !isUpdateAvailable)
        show({ status: 'success' }, successMs)
    },

    async download() {
      show({ status: 'downloading', progress: 0 })
      await ask(hostBridge.downloadUpdate(), 'Failed to download update')
    },

    /** Quits the application to install the update. */
    async install() {
      // No provisional status is set, so "ready" stays visible while the host works.
      await ask(hostBridge.installUpdate(), 'Failed to install update')
    },
  }
}
