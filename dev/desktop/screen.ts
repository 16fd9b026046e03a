import type { Display, Point, Rectangle } from 'electron'
import { hasDisplay } from './chromium'
import { DesktopEmitter } from './emitter'

/** The main display. Has a common size until a page on a real display reports the actual one. */
let bounds: Rectangle = { x: 0, y: 0, width: 1920, height: 1080 }
let scaleFactor = 1

export function rememberDisplay(seen: Rectangle, factor: number): void {
  bounds = seen
  scaleFactor = factor
}

type KnownDisplay = Pick<
  Display,
  'id' | 'bounds' | 'size' | 'workArea' | 'workAreaSize' | 'scaleFactor' | 'rotation'
>

const describe = (id: number, bounds: Rectangle, scaleFactor: number): KnownDisplay => {
  const { width, height } = bounds
  const size = { width, height }
  const area = { bounds, size, workArea: bounds, workAreaSize: size }
  return { id, ...area, scaleFactor, rotation: 0 }
}

/** An upright display to the right of the main one. Only simulated, so not beside a real one. */
const sideDisplays = hasDisplay
  ? []
  : [describe(2, { x: 1920, y: 0, width: 1080, height: 1920 }, 1)]

class Displays extends DesktopEmitter<'display-added' | 'display-removed'> {
  getPrimaryDisplay(): KnownDisplay {
    return describe(1, bounds, scaleFactor)
  }

  getAllDisplays = () => [this.getPrimaryDisplay(), ...sideDisplays]
  getDisplayMatching = (_rectangle: Rectangle) => this.getPrimaryDisplay()
  getDisplayNearestPoint = (_point: Point) => this.getPrimaryDisplay()

  getCursorScreenPoint(): Point {
    return { x: bounds.x + bounds.width / 2, y: bounds.y + bounds.height / 2 }
  }
}

export const screen = new Displays(['display-added', 'display-removed'])
