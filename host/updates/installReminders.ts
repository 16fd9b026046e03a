import { log } from '../log'

const minuteMs = 60_000
const usualMinutes = 30

interface Snooze {
  version: string
  until: number
  timer: NodeJS.Timeout
}

/** Decides when to ask about installing a downloaded release: once, then after each snooze. */
export class InstallReminders {
  private asked: string | undefined
  private snooze: Snooze | undefined

  /** `remind` is called with the version when its snooze is over. */
  constructor(private readonly remind: (version: string) => void) {}

  /** Whether to ask now about this downloaded release. */
  shouldAsk(version: string): boolean {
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

  /** Also called at each update check, because timers stop while the computer sleeps. */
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
