import type { Size, SourcesOptions } from 'electron'
import { isWayland } from './linuxDesktop'
import { NativeImage } from './nativeImage'
import { screen } from './screen'

export const desktopCapturer = {
  /**
   * Returns a test image of each screen, in which red encodes a pixel's x and green its y, both
   * scaled to 0–255, and blue is 128 on the main screen. As on some computers, nothing tells which
   * screen a source belongs to, and the main one isn't the first. On Wayland, where the user has to
   * choose one, this is also another screen than the main one.
   */
  async getSources({ types, thumbnailSize = { width: 150, height: 150 } }: SourcesOptions) {
    if (types.includes('window')) throw new Error('dev/desktop: only screens can be captured.')
    const displays = screen.getAllDisplays().reverse()
    return displays.slice(0, isWayland() ? 1 : undefined).map(({ id, size }) => ({
      id: `screen:${id}:0`,
      name: `Screen ${id}`,
      display_id: '',
      thumbnail: testImage(fitInto(thumbnailSize, size), id === 1 ? 128 : 0),
      appIcon: null,
    }))
  },
}

function fitInto(limit: Size, { width, height }: Size): Size {
  const scale = Math.min(limit.width / width, limit.height / height)
  return { width: Math.round(width * scale), height: Math.round(height * scale) }
}

const testImage = (size: Size, blue: number) =>
  new NativeImage(size, {
    pixel: (x, y) => [
      Math.floor((x * 256) / size.width),
      Math.floor((y * 256) / size.height),
      blue,
    ],
  })
