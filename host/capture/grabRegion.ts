import { type Display, desktopCapturer, type NativeImage, type Rectangle } from 'electron'
import type { ScreenCapture } from '../../bridge/records/system'
import { errorText } from '../errors'
import { log } from '../log'
import { isWaylandSession } from '../system/wayland'
import { hasScreenAccess } from './recordingPermission'

/** Captures a part of a display. */
export async function grabRegion(display: Display, region: Rectangle): Promise<ScreenCapture> {
  try {
    const picture = await takePicture(display)
    if (picture) return { ok: true, dataUrl: picture.crop(scaled(region, display)).toDataURL() }
    if (isWaylandSession()) return { ok: false, error: 'portal' }
    return hasScreenAccess()
      ? { ok: false, error: 'failed', message: 'empty screen capture' }
      : { ok: false, error: 'permission' }
  } catch (error) {
    log.error(`screen capture failed: ${errorText(error)}`)
    if (isWaylandSession()) return { ok: false, error: 'portal' }
    return { ok: false, error: 'failed', message: errorText(error) }
  }
}

async function takePicture(display: Display): Promise<NativeImage | undefined> {
  const { width, height } = scaled(display.bounds, display)
  const thumbnailSize = { width, height }
  const sources = await desktopCapturer.getSources({ types: ['screen'], thumbnailSize })
  const ours = sources.find(({ display_id }) => display_id === String(display.id)) ?? sources[0]
  return ours?.thumbnail.isEmpty() ? undefined : ours?.thumbnail
}

/** Converts from layout coordinates to the display's physical pixels. */
function scaled({ x, y, width, height }: Rectangle, { scaleFactor }: Display): Rectangle {
  const scale = (length: number) => Math.round(length * (scaleFactor || 1))
  return { x: scale(x), y: scale(y), width: scale(width), height: scale(height) }
}
