import { standstillMs } from '../../core/consent/standstill'

/** How long browsers count a click as recent, in milliseconds. */
const activationMs = 5000

/** When one of the window's apps last moved without a click in it. */
let movedAt = Number.NEGATIVE_INFINITY
let settling: ReturnType<typeof setTimeout> | undefined
const apps = new EventTarget()

/**
 * Call this when an app has appeared, floated or changed its height by itself. It may have put an
 * app under the pointer, itself or another one, just before the user clicked on something else.
 */
export function noteAppMove(): void {
  movedAt = performance.now()
  clearTimeout(settling)
  settling = setTimeout(() => apps.dispatchEvent(new Event('settled')), standstillMs)
}

/** Calls `listener` whenever all apps have stayed in place for a moment. */
export const onAppsSettled = (listener: () => void, signal: AbortSignal): void =>
  apps.addEventListener('settled', listener, { signal })

/** Tells whether the user has just clicked or typed in an app, and meant the app. */
export class AppActivation {
  private isActive = false
  private inactiveAt = Number.NEGATIVE_INFINITY

  /** Records whether the browser now counts a click or key press in the app as recent. */
  report(isActive: boolean): void {
    this.isActive = isActive
    if (!isActive) this.inactiveAt = performance.now()
  }

  isMeant(): boolean {
    // Browsers don't tell when the click was, only that there was one since then.
    const earliestClick = Math.max(this.inactiveAt, performance.now() - activationMs)
    return this.isActive && earliestClick - movedAt >= standstillMs
  }
}
