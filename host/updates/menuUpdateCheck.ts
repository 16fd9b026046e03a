/*
 * Takes the user from the menu item to an installed release through system dialogs alone: fetch
 * the manifest, compare versions, offer, download, offer to install. Each step goes on only if the
 * one before succeeded and the user agreed. Failures end in an error box instead of reaching the
 * caller.
 */
import { app, dialog, type MessageBoxOptions } from 'electron'
import { isNewerVersion } from '../../bridge/versions'
import { errorText } from '../errors'
import { log } from '../log'
import { askAboveChat } from '../windows/askAboveChat'
import {
  fetchReleaseManifest,
  type ReleaseManifest,
  releaseManifestAddress,
  releaseNotes,
} from './releaseManifest'
import { getUpdater, installAndQuit } from './sharedUpdater'
import { updateText } from './texts'
import { updateState } from './updateState'

const maxNotesLength = 1500

type TextName = Parameters<typeof updateText>[0]

/**
 * Asks for the locale at each call, because Electron knows it only once the app is ready.
 */
const text = (name: TextName, values?: Record<string, string>) =>
  updateText(name, app.getLocale(), values)

/**
 * Runs "Check for Updates…" from the menu. Uses system dialogs only, so that users can replace a
 * build whose pages are broken.
 */
export async function rescueUpdateCheck(): Promise<void> {
  let manifest: ReleaseManifest | undefined
  try {
    manifest = await fetchReleaseManifest()
  } catch (error) {
    const problem = errorText(error) || 'Failed to check for updates'
    log.error(`Rescue update check failed: ${problem}`)
    dialog.showErrorBox(text('checkFailed'), problem)
    return
  }
  const running = app.getVersion()
  const latest = manifest?.version
  // Nothing was thrown here, so there is no message to show, and the address that gave no usable
  // version takes its place.
  if (!manifest || !latest) {
    dialog.showErrorBox(text('checkFailed'), releaseManifestAddress())
  } else if (latest === running) {
    const message = text('upToDate', { version: latest })
    await askAboveChat({ type: 'info', message, detail: text('upToDateDetail') })
  } else if (await offerUpdate(manifest, latest, running)) {
    await downloadAndOffer(manifest)
  }
}

function offerUpdate(manifest: ReleaseManifest, latest: string, running: string): Promise<boolean> {
  // Only an equal version was ruled out before, so the release may also be older than the running
  // one and then gets its own wording.
  const offer = isNewerVersion(running, latest) ? 'offerOlder' : 'offerNewer'
  return confirm({
    message: text(offer, { latest, running }),
    detail: releaseNotes(manifest).slice(0, maxNotesLength),
    buttons: [text('download'), text('cancel')],
  })
}

async function downloadAndOffer(manifest: ReleaseManifest): Promise<void> {
  const updater = getUpdater()
  // The manifest was fetched here and not by a check of the updater, so the shared state has to be
  // told about the release.
  updateState.change({ updateAvailable: true, latestVersion: manifest.version })
  const { success, error } = await updater.downloadChosen(manifest)
  if (!success) {
    dialog.showErrorBox(text('downloadFailed'), error ?? 'unknown')
    return
  }
  const wantsInstall = await confirm({
    message: text('downloaded', { version: updater.download.ready?.version ?? '' }),
    detail: text('downloadedDetail'),
    buttons: [text('installNow'), text('later')],
  })
  if (!wantsInstall) return
  const install = await installAndQuit()
  // After a success installAndQuit has already asked the app to quit, so only a failure is left to
  // show.
  if (!install.success) dialog.showErrorBox(text('installFailed'), install.error ?? 'unknown')
}

/** Shows a question. True when the first of its two buttons was chosen. */
async function confirm(question: MessageBoxOptions): Promise<boolean> {
  // Closing the dialog with Escape counts as button 1, so it never confirms.
  const answer = { type: 'question' as const, defaultId: 0, cancelId: 1 }
  return (await askAboveChat({ ...answer, ...question })).response === 0
}
