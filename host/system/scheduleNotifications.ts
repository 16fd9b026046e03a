import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { homedir } from 'node:os'
import { join } from 'node:path'
import { app, BrowserWindow, Notification } from 'electron'
import { log } from '../log'
import { loadSettings } from '../settings/settings'
import { bringChatWindowForward, showAllWindows } from '../windows/bringForward'
import { sendWhenReady } from '../windows/sendWhenReady'
import { showNotification } from './notifications'
import {
  detectCompletedScheduleRuns,
  parseSchedules,
  type Schedule,
  scheduleTitle,
} from './scheduledRuns'

const pollMs = 30_000

let timer: NodeJS.Timeout | undefined
let lastRuns = new Map<string, string>()

/** Notifies the user about finished schedules, unless a window has the focus. */
export function startScheduleWatcher(): void {
  if (timer) return
  void poll()
  timer = setInterval(poll, pollMs)
  timer.unref()
}

async function poll(): Promise<void> {
  const schedules = parseSchedules((await readText(scheduleFile())) ?? '')
  const { completed, next } = detectCompletedScheduleRuns(schedules, lastRuns)
  lastRuns = next
  if (BrowserWindow.getFocusedWindow()) return
  for (const schedule of completed) await notifyScheduledRunCompleted(schedule)
}

/** File where backends store their schedules. */
function scheduleFile(): string {
  const name = 'schedule.json'
  const { QEM_PATH_ROOT } = process.env
  if (QEM_PATH_ROOT) return join(QEM_PATH_ROOT, name)
  const defaultPath = join(homedir(), '.local', 'share', 'qem', name)
  return existsSync(defaultPath) ? defaultPath : join(app.getPath('userData'), name)
}

const readText = (path: string): Promise<string | undefined> =>
  readFile(path, 'utf8').catch(() => undefined)

async function notifyScheduledRunCompleted(schedule: Schedule): Promise<void> {
  if (!loadSettings().enableNotifications || !Notification.isSupported()) return
  const body = scheduleTitle(schedule, await readText(schedule.source))
  try {
    showNotification({ title: '定时任务已完成', body }, () => openRun(schedule))
  } catch (error) {
    log.error('[Main] scheduled completion notification failed:', error)
  }
}

async function openRun({ last_session_id }: Schedule): Promise<void> {
  await showAllWindows()
  const window = await bringChatWindowForward()
  if (window && last_session_id) sendWhenReady(window, 'open-session', last_session_id)
}
