import { spawn } from 'node:child_process'
import { readFileSync } from 'node:fs'
import type { SoundKind } from '../../bridge/records/system'
import { errorText } from '../errors'
import { log } from '../log'
import { listChatWindows } from '../windows/chatWindows'
import { findProgram } from './findProgram'
import { findResource } from './findResource'

const sounds: Record<SoundKind, { priority: number; gapMs: number }> = {
  notify: { priority: 2, gapMs: 1500 },
  message: { priority: 1, gapMs: 2000 },
  'task-complete': { priority: 3, gapMs: 800 },
  presence: { priority: 1, gapMs: 30_000 },
}
/** Minimum milliseconds between two sounds, unless the second is more important. */
const commonGapMs = 400

export const isSound = (kind: unknown): kind is SoundKind =>
  typeof kind === 'string' && Object.hasOwn(sounds, kind)

/** When each kind was last played, most recent last. */
type PlayedSounds = ReadonlyMap<SoundKind, number>

export function mayPlay(kind: SoundKind, played: PlayedSounds, now: number): boolean {
  const { priority, gapMs } = sounds[kind]
  const before = played.get(kind)
  if (before !== undefined && now - before < gapMs) return false
  const [lastKind, lastTime] = [...played].at(-1) ?? []
  if (lastKind === undefined || lastTime === undefined) return true
  return now - lastTime >= commonGapMs || priority > sounds[lastKind].priority
}

const played = new Map<SoundKind, number>()

/** Plays a sound, unless another one was played just before. */
export function playSound(kind: string, enabled: boolean): void {
  if (!enabled || !isSound(kind)) return
  const now = performance.now()
  if (!mayPlay(kind, played, now)) return
  const file = findResource('sounds', `${kind}.wav`)
  if (!file) return
  played.delete(kind)
  played.set(kind, now)

  // Windows has no program for this but PowerShell, which starts slowly and alarms virus scanners.
  if (process.platform === 'win32') playInPage(file)
  else playByProgram(file)
}

/** Plays a sound in any chat window, hidden or not. Without one there is no sound. */
function playInPage(file: string): void {
  const address = `data:audio/wav;base64,${readFileSync(file, 'base64')}`
  listChatWindows()[0]
    ?.webContents.executeJavaScript(`new Audio('${address}').play()`)
    .catch((error: unknown) => log.warn(`A sound could not be played: ${errorText(error)}`))
}

function playByProgram(file: string): void {
  const [program, ...args] = soundPlayer(file)
  if (!program) return
  spawn(program, args, { detached: true, stdio: 'ignore' })
    .on('error', () => {})
    .unref()
}

const linuxPlayers = {
  paplay: [],
  'pw-play': [],
  aplay: ['-q'],
  ffplay: ['-nodisp', '-autoexit', '-loglevel', 'quiet'],
}
let linuxPlayer: keyof typeof linuxPlayers | 'none' | undefined

/** Command that plays a sound file. Empty on a Linux system without any known player. */
function soundPlayer(file: string): string[] {
  if (process.platform === 'darwin') return ['/usr/bin/afplay', file]
  linuxPlayer ??= findProgram(['paplay', 'pw-play', 'aplay', 'ffplay']) ?? 'none'
  return linuxPlayer === 'none' ? [] : [linuxPlayer, ...linuxPlayers[linuxPlayer], file]
}
