import { existsSync } from 'node:fs'
import { DesktopEmitter } from './emitter'
import { isGnome } from './linuxDesktop'
import type { Menu } from './menu'
import type { NativeImage } from './nativeImage'
import { trace } from './trace'

type Event = 'click' | 'right-click' | 'double-click'

/**
 * A tray icon that is written to the trace instead of the screen. Tests can choose its entries,
 * except on GNOME, which shows no tray icons, although creating one succeeds.
 */
export class Tray extends DesktopEmitter<Event> {
  menu: Menu | null = null
  private destroyed = false

  constructor(image: NativeImage | string) {
    super(['click', 'right-click', 'double-click'])
    if (typeof image === 'string' && !existsSync(image)) {
      throw new Error(`Failed to load image from path '${image}'`)
    }
    trace('new Tray', image)
    if (!isGnome()) trays.push(this)
  }

  setImage(image: NativeImage | string): void {
    trace('tray.setImage', image)
  }

  setToolTip(text: string): void {
    trace('tray.setToolTip', text)
  }

  setContextMenu(menu: Menu | null): void {
    this.menu = menu
    trace('tray.setContextMenu', menu)
  }

  destroy(): void {
    this.destroyed = true
    if (trays.includes(this)) trays.splice(trays.indexOf(this), 1)
    trace('tray.destroy')
  }

  isDestroyed(): boolean {
    return this.destroyed
  }
}

export const trays: Tray[] = []
