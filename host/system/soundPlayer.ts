import { spawn } from 'node:child_process'
import type { SoundKind } from '../../bridge/records/system'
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

const isSound = (kind: string): kind is SoundKind => Object.hasOwn(sounds, kind)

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

  const player = soundPlayer(file)
  if (!player) return
  const { program, args, detached } = player
  spawn(program, args, { detached, stdio: 'ignore', windowsHide: true })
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

interface Player {
  program: string
  args: string[]
  detached: boolean
}

/** Command that plays a sound file. Undefined on a Linux system without any known player. */
export function soundPlayer(file: string, platform = process.platform): Player | undefined {
  if (platform === 'darwin') return { program: '/usr/bin/afplay', args: [file], detached: true }
  if (platform === 'win32') {
    const play = `(New-Object Media.SoundPlayer '${file.replaceAll("'", "''")}').PlaySync()`
    const args = ['-NoProfile', '-NonInteractive', '-Command', play]
    // A detached PowerShell has no console and ends without running its command.
    return { program: 'powershell.exe', args, detached: false }
  }
  linuxPlayer ??= findProgram(['paplay', 'pw-play', 'aplay', 'ffplay']) ?? 'none'
  if (linuxPlayer === 'none') return undefined
  return { program: linuxPlayer, args: [...linuxPlayers[linuxPlayer], file], detached: true }
}
