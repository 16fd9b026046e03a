const pauseMs = 5 * 60_000
const maxRetries = 6

/** Decides when a failed automatic download is tried again. */
export class DownloadRetries {
  private timer: NodeJS.Timeout | undefined
  private count = 0

  /** `retry` is called with the number of the attempt, such as "2/6". */
  schedule(retry: (attempt: string) => void): void {
    if (this.timer || this.count === maxRetries) return
    this.count += 1
    this.timer = setTimeout(() => {
      this.timer = undefined
      retry(`${this.count}/${maxRetries}`)
    }, pauseMs).unref()
  }

  startOver(): void {
    this.count = 0
  }
}
