import type { Input } from 'electron'

/**
 * The keyboard focus of a window's menu bar. Except on macOS, pressing and releasing Alt moves the
 * focus there, and the page gets no more keys until Escape.
 */
export class MenuBar {
  private isAltDown = false
  private hasFocus = false

  /** Returns whether the menu bar has the focus and thus takes the key. */
  takes({ type, key }: Input): boolean {
    const taken = this.hasFocus
    if (type === 'keyDown' && key === 'Escape') this.hasFocus = false
    return taken
  }

  /** Handles a key that neither the host nor the page has prevented. */
  follow({ type, key }: Input): void {
    if (process.platform === 'darwin') return
    if (type === 'keyUp' && key === 'Alt' && this.isAltDown) this.hasFocus = true
    this.isAltDown = type === 'keyDown' && key === 'Alt'
  }
}
