import { log } from '../log'

const minuteMs = 60_000
const usualMinutes = 30

interface Snooze {
  version: string
  until: number
  timer: NodeJS.Timeout
}

/** Decides when the user is asked to install a downloaded release: once, and again after a snooze. */
export class InstallReminders {
  private asked: string | undefined
  private snooze: Snooze | undefined

  /** `remind` is called with the version whose snooze has ended. */
  constructor(private readonly remind: (version: string) => void) {}

  /** Whether to ask about this release now that it is found downloaded. */
  asksFor(version: string): boolean {
    if (this.snooze && this.snooze.version !== version) this.endSnooze()
    const asks = this.snooze ? Date.now() >= this.snooze.until : this.asked !== version
    this.asked = version
    return asks
  }

  later(version: string, minutes: unknown): { version: string; until: number } {
    const wanted = typeof minutes === 'number' && minutes > 0 ? minutes : usualMinutes
    const whole = Math.max(1, Math.round(wanted))
    const until = Date.now() + whole * minuteMs
    this.endSnooze()
    this.snooze = {
      version,
      until,
      timer: setTimeout(() => this.remindIfDue(), whole * minuteMs).unref(),
    }
    this.asked = version || this.asked
    log.info(`用户选择稍后安装，${whole} 分钟后再次提醒版本 ${version}`)
    return { version, until }
  }

  /** Timers stand still while the computer sleeps, so checks for updates ask here too. */
  remindIfDue(): void {
    if (!this.snooze || Date.now() < this.snooze.until) return
    const { version } = this.snooze
    this.endSnooze()
    this.asked = undefined
    this.remind(version)
  }

  private endSnooze(): void {
    clearTimeout(this.snooze?.timer)
    this.snooze = undefined
  }
}
