import { accessSync, constants, readFileSync, writeFileSync } from 'node:fs'
import { hostname } from 'node:os'
import { join } from 'node:path'
import { app, dialog } from 'electron'
import { z } from 'zod'
import { errorText } from '../errors'
import { log } from '../log'
import { isRunning } from '../system/isRunning'
import { isDiskFull, tryToWrite } from './roomToStart'
import { namedDirectory } from './startDirectory'

/** Data that a second instance passes to the running one, besides its arguments. */
export interface SecondStart {
  dir?: string
}

const runningInstance = z.object({ computer: z.string(), processId: z.number() })

/** File that names the instance that got the lock last. */
const instanceFile = () => join(app.getPath('userData'), 'instance.json')

/** Allows one instance per user. False when one is running, which then gets the arguments. */
export function claimSingleInstance(): boolean {
  if (process.env.QEM_DEV_MULTI_INSTANCE === '1') return true
  const start: SecondStart = { dir: namedDirectory(process.argv, process.cwd()) }
  const isClaimed = inLastingFolder(() => app.requestSingleInstanceLock({ ...start }))
  if (isClaimed) recordInstance()
  return isClaimed
}

/**
 * Claims the lock with the user's runtime folder as the folder for temporary files, in which the
 * runtime keeps the lock's socket. Linux deletes old files from the usual one after ten days, and the
 * next start would then take the lock although this instance still runs.
 */
function inLastingFolder<Result>(claim: () => Result): Result {
  const { TMPDIR, XDG_RUNTIME_DIR, FLATPAK_ID } = process.env
  if (process.platform !== 'linux' || !XDG_RUNTIME_DIR) return claim()
  // Each start of a Flatpak has a runtime folder of its own, in which only this one is shared.
  const folder = FLATPAK_ID ? join(XDG_RUNTIME_DIR, 'app', FLATPAK_ID) : XDG_RUNTIME_DIR
  if (!isWritable(folder)) return claim()
  process.env.TMPDIR = folder
  try {
    return claim()
  } finally {
    if (TMPDIR === undefined) delete process.env.TMPDIR
    else process.env.TMPDIR = TMPDIR
  }
}

/** After `su`, XDG_RUNTIME_DIR may still name the folder of the user who signed in. */
function isWritable(folder: string): boolean {
  try {
    accessSync(folder, constants.W_OK)
    return true
  } catch {
    return false
  }
}

function recordInstance(): void {
  try {
    const instance = { computer: hostname(), processId: process.pid }
    writeFileSync(instanceFile(), JSON.stringify(instance))
  } catch (error) {
    log.warn('The running instance could not be recorded:', error)
  }
}

/**
 * Tells the user why nothing opens: the disk is full, or the runtime has refused the lock although
 * no instance runs here that could open a window instead.
 */
export async function explainRefusedStart(): Promise<void> {
  const reason = findObstacle()
  if (!reason) {
    log.info('[Main] Qem is already running, and has been told of this start')
    return
  }
  await app.whenReady()
  dialog.showErrorBox('Qem Failed to Start', reason)
}

function findObstacle(): string | undefined {
  const holder = readInstance()
  // Checked first, because a computer's name may change with its network.
  if (holder && holder.processId !== process.pid && isRunning(holder.processId)) return undefined
  const folder = app.getPath('userData')
  const error = tryToWrite()
  if (isDiskFull(error)) {
    return 'This computer’s disk is full. Free up some space, then start Qem again: your chats and unsent messages are still there.'
  }
  if (error) return `Qem can’t write to its folder ${folder}.\n\n${errorText(error)}`
  if (!holder || holder.computer === hostname()) return undefined
  const advice =
    process.platform === 'win32'
      ? ''
      : ` If it doesn’t run there any more, delete “SingletonLock” in ${folder}.`
  return `Qem is open on the computer “${holder.computer}”, with the same settings and chats. Quit it there first.${advice}`
}

function readInstance(): z.infer<typeof runningInstance> | undefined {
  try {
    return runningInstance.parse(JSON.parse(readFileSync(instanceFile(), 'utf8')))
  } catch {
    return undefined
  }
}
