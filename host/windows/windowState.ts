import { join } from 'node:path'
import { app, type BrowserWindow, type Rectangle, screen } from 'electron'
import { z } from 'zod'
import { log } from '../log'
import { readRecord, replaceRecord } from '../settings/recordFile'

const bounds = z.object({ x: z.number(), y: z.number(), width: z.number(), height: z.number() })
const stateFile = () => join(app.getPath('userData'), 'window-state.json')

type StartBounds = Pick<Rectangle, 'width' | 'height'> & Partial<Rectangle>

/** Where a new chat window opens: like the last one, unless that was too small or is off screen. */
export function startBounds(last: Rectangle | undefined, screens: Rectangle[]): StartBounds {
  const width = last && last.width >= 1100 ? last.width : 1280
  const height = last && last.height >= 760 ? last.height : 860
  const visible = last && screens.some((area) => overlap(area, last))
  return visible ? { x: last.x, y: last.y, width, height } : { width, height }
}

const overlap = (a: Rectangle, b: Rectangle): boolean =>
  a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height

export function rememberedBounds(): StartBounds {
  const screens = screen.getAllDisplays().map(({ workArea }) => workArea)
  try {
    return startBounds(bounds.safeParse(readRecord(stateFile())).data, screens)
  } catch (error) {
    log.warn('The last window position could not be read:', error)
    return startBounds(undefined, screens)
  }
}

export function rememberBounds(window: BrowserWindow): void {
  window.on('close', () => {
    try {
      replaceRecord(stateFile(), { ...window.getNormalBounds() })
    } catch (error) {
      log.warn('The window position could not be kept:', error)
    }
  })
}
