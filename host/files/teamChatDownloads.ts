import { randomUUID } from 'node:crypto'
import { mkdir, rm, writeFile } from 'node:fs/promises'
import { join, parse } from 'node:path'
import { app, type BrowserWindow } from 'electron'
import type { SavedFile, SaveProgress, SaveStarted } from '../../bridge/records/files'
import { errorText, hasCode } from '../errors'
import { log } from '../log'
import { markAsDownloaded } from './markAsDownloaded'
import { safeFileName } from './safeFileName'
import { withFile } from './withFile'
import { writeAt } from './writeAt'

interface NewFile {
  path: string
  name: string
}

const numbersTried = 499

interface UnfinishedFile extends NewFile {
  size: number
  /** Resolves when the current write has ended. */
  writing: Promise<void>
  stopWatching: () => void
}

/** Downloads in progress, which the page sends in pieces. */
const unfinished = new Map<string, UnfinishedFile>()

/** A failure without a reason, which the page describes in the user's language. */
const unexplained = { ok: false, error: '' } as const

export async function saveTeamChatFile(givenName: string, base64: string): Promise<SavedFile> {
  if (typeof base64 !== 'string' || base64 === '') return unexplained
  try {
    const file = await createFile(givenName)
    const bytes = Buffer.from(base64, 'base64')
    try {
      await writeFile(file.path, bytes)
    } catch (error) {
      await rm(file.path, { force: true })
      throw error
    }
    return { ok: true, ...file, size: bytes.length }
  } catch (error) {
    return failed('im:save-file', error)
  }
}

export async function startTeamChatFile(
  window: BrowserWindow,
  givenName: string,
): Promise<SaveStarted> {
  const token = randomUUID()
  let isNeeded = true
  const stopWatching = oncePageLeaves(window, () => {
    isNeeded = false
    void abortTeamChatFile(token)
  })
  try {
    const file = await createFile(givenName)
    unfinished.set(token, { ...file, size: 0, writing: Promise.resolve(), stopWatching })
    if (!isNeeded) await abortTeamChatFile(token)
    return { ok: true, token, ...file }
  } catch (error) {
    stopWatching()
    return failed('im:save-file-start', error)
  }
}

export async function appendToTeamChatFile(token: string, base64: string): Promise<SaveProgress> {
  const file = unfinished.get(token)
  if (!file) return unexplained
  if (typeof base64 !== 'string' || base64 === '') return { ok: true, size: file.size }
  const bytes = Buffer.from(base64, 'base64')
  const written = continueFile(file.path, file.size, bytes)
  file.writing = written.catch(() => {})
  try {
    await written
    file.size += bytes.length
    return { ok: true, size: file.size }
  } catch (error) {
    return failed('im:save-file-append', error)
  }
}

/**
 * Overwrites the remains of a failed write. Fails when the file was deleted. Opens without append
 * mode, in which Windows can't truncate.
 */
const continueFile = (path: string, position: number, bytes: Buffer): Promise<void> =>
  withFile(path, 'r+', async (file) => {
    await file.truncate(position)
    await writeAt(file, position, bytes)
  })

export function finishTeamChatFile(token: string): SavedFile {
  const file = forget(token)
  return file ? { ok: true, path: file.path, name: file.name, size: file.size } : unexplained
}

export async function abortTeamChatFile(token: string): Promise<{ ok: true }> {
  const file = forget(token)
  await file?.writing
  if (file) await rm(file.path, { force: true }).catch(() => {})
  return { ok: true }
}

function forget(token: string): UnfinishedFile | undefined {
  const file = unfinished.get(token)
  unfinished.delete(token)
  file?.stopWatching()
  return file
}

/** Calls `act` when the window closes or its page is replaced. Returns a function to cancel. */
function oncePageLeaves(window: BrowserWindow, act: () => void): () => void {
  window.once('closed', act)
  // `did-navigate` includes reloads, but not navigation within the page.
  window.webContents.once('did-navigate', act)
  return () => {
    if (window.isDestroyed()) return
    window.off('closed', act)
    window.webContents.off('did-navigate', act)
  }
}

/** Creates an empty file with an unused name, safely even when two downloads start at once. */
async function createFile(givenName: string): Promise<NewFile> {
  const folder = join(app.getPath('downloads'), 'Qem 协作群文件')
  await mkdir(folder, { recursive: true })
  const wanted = safeFileName(givenName)
  const { name: stem, ext } = parse(wanted)
  for (let number = 0; number <= numbersTried; number++) {
    const name = number === 0 ? wanted : `${stem} (${number})${ext}`
    const path = join(folder, name)
    try {
      await writeFile(path, '', { flag: 'wx' })
      await markAsDownloaded(path)
      return { path, name }
    } catch (error) {
      if (!hasCode(error, 'EEXIST')) throw error
    }
  }
  throw new Error(`There are already ${numbersTried + 1} files named "${wanted}" in ${folder}`)
}

function failed(channel: string, error: unknown): { ok: false; error: string } {
  log.error(`${channel} failed`, error)
  return { ok: false, error: errorText(error) }
}
