import type { Display, Point, Rectangle } from 'electron'
import { DesktopEmitter } from './emitter'

/** The only display. Has a common size until a page on a real display reports the actual one. */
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

class OneScreen extends DesktopEmitter<'display-added' | 'display-removed'> {
  getPrimaryDisplay(): KnownDisplay {
    const { width, height } = bounds
    const size = { width, height }
    const area = { bounds, size, workArea: bounds, workAreaSize: size }
    return { id: 1, ...area, scaleFactor, rotation: 0 }
  }

  getAllDisplays = () => [this.getPrimaryDisplay()]
  getDisplayMatching = (_rectangle: Rectangle) => this.getPrimaryDisplay()
  getDisplayNearestPoint = (_point: Point) => this.getPrimaryDisplay()

  getCursorScreenPoint(): Point {
    return { x: bounds.x + bounds.width / 2, y: bounds.y + bounds.height / 2 }
  }
}

export const screen = new OneScreen(['display-added', 'display-removed'])
