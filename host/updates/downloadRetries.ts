const pauseMs = 5 * 60_000
const maxRetries = 6
/** Pause after the last retry, because each download may cost hundreds of megabytes. */
const longPauseMs = 24 * 60 * 60_000

/** Decides when a failed automatic download is tried again. */
export class DownloadRetries {
  private timer: NodeJS.Timeout | undefined
  private count = 0
  private pausedUntil = 0

  /** While paused, an update check doesn't start the download either. */
  get isPaused(): boolean {
    return this.timer !== undefined || performance.now() < this.pausedUntil
  }

  /** `retry` is called with the number of the attempt, such as "2/6". */
  schedule(retry: (attempt: string) => void): void {
    if (this.timer) return
    if (this.count === maxRetries) {
      this.count = 0
      this.pausedUntil = performance.now() + longPauseMs
      return
    }
    this.count += 1
    this.timer = setTimeout(() => {
      this.timer = undefined
      retry(`${this.count}/${maxRetries}`)
    }, pauseMs).unref()
  }

  startOver(): void {
    clearTimeout(this.timer)
    this.timer = undefined
    this.count = 0
    this.pausedUntil = 0
  }
}
