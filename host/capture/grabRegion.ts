import {
  type DesktopCapturerSource,
  type Display,
  desktopCapturer,
  type NativeImage,
  type Rectangle,
  type Size,
} from 'electron'
import type { ScreenCapture } from '../../bridge/records/system'
import { errorText } from '../errors'
import { log } from '../log'
import { isWaylandSession } from '../system/wayland'
import { hasScreenAccess } from './recordingPermission'

type Picture = { ok: true; image: NativeImage } | Extract<ScreenCapture, { ok: false }>

/** Takes a picture of a display. On Wayland the desktop asks the user which one. */
export async function takePicture(display: Display): Promise<Picture> {
  const { bounds, scaleFactor } = display
  const scaled = (length: number) => Math.round(length * (scaleFactor || 1))
  const thumbnailSize = { width: scaled(bounds.width), height: scaled(bounds.height) }
  try {
    const sources = await desktopCapturer.getSources({ types: ['screen'], thumbnailSize })
    const image = findSource(sources, display)?.thumbnail
    if (image && !image.isEmpty()) return { ok: true, image }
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

/** Finds the source that shows a display: by its id or, where systems give none, by its shape. */
const findSource = (sources: DesktopCapturerSource[], { id, bounds }: Display) =>
  sources.find(({ display_id }) => display_id === String(id)) ??
  sources.find(({ thumbnail }) => haveSameProportions(thumbnail.getSize(), bounds)) ??
  sources[0]

const haveSameProportions = (one: Size, other: Size): boolean =>
  Math.abs((one.width * other.height) / (one.height * other.width) - 1) < 0.01

/**
 * Cuts out a region that the user has selected in an area, which showed the whole picture centred
 * and as large as fits.
 */
export function cutOut(picture: NativeImage, region: Rectangle, area: Size): NativeImage {
  const { width, height } = picture.getSize()
  const scale = Math.max(width / area.width, height / area.height)
  return picture.crop({
    x: Math.round(region.x * scale - (area.width * scale - width) / 2),
    y: Math.round(region.y * scale - (area.height * scale - height) / 2),
    width: Math.round(region.width * scale),
    height: Math.round(region.height * scale),
  })
}
