import { setTimeout as delay } from 'node:timers/promises'
import { errorText } from '../errors'
import { log } from '../log'
import { isRecord } from '../records'
import { listChatWindows } from '../windows/chatWindows'

interface Position {
  lat: number
  lon: number
  acc: number
}

const minute = 60_000
const refused = 1

/** Runs in a page, because the host process has no geolocation API. */
const askPage = `new Promise((resolve) => {
  if (!navigator.geolocation) return resolve({ kind: 'unsupported' })
  setTimeout(() => resolve({ kind: 'timeout' }), 8000)
  navigator.geolocation.getCurrentPosition(
    ({ coords }) => resolve({ lat: coords.latitude, lon: coords.longitude, acc: coords.accuracy || 0 }),
    ({ code, message }) => resolve({ kind: 'refused', code, message }),
    { enableHighAccuracy: false, timeout: 7500, maximumAge: 600000 },
  )
})`

let pausedUntil = 0

/** Approximate location of the computer, if the user permits that. */
export async function findPosition(): Promise<Position | undefined> {
  const [window] = listChatWindows()
  if (!window || Date.now() < pausedUntil) return undefined
  let answer: unknown
  try {
    const timeout = delay(9000, undefined, { ref: false })
    answer = await Promise.race([window.webContents.executeJavaScript(askPage), timeout])
  } catch (error) {
    pause(10, `geo fix unavailable: ${errorText(error)}`)
    return undefined
  }
  if (!isRecord(answer)) return undefined
  const { lat, lon, acc, kind, code, message } = answer
  if (kind) {
    const reason = `${code ? ` code=${code}` : ''}${message ? ` · ${message}` : ''}`
    pause(code === refused ? 30 : 10, `geo fix failed: ${kind}${reason}`)
    return undefined
  }
  if (!isWithin(lat, 90) || !isWithin(lon, 180)) return undefined
  return { lat, lon, acc: typeof acc === 'number' ? acc : 0 }
}

const isWithin = (degrees: unknown, limit: number): degrees is number =>
  typeof degrees === 'number' && Math.abs(degrees) <= limit

function pause(minutes: number, reason: string): void {
  pausedUntil = Date.now() + minutes * minute
  log.info(`${reason} · 暂停 ${minutes} 分钟`)
}
