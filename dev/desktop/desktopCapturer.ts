import type { SourcesOptions } from 'electron'
import { NativeImage } from './nativeImage'

export const desktopCapturer = {
  /**
   * Returns a single screen with a test image, in which red encodes a pixel's x and green its y,
   * both scaled to 0–255.
   */
  async getSources({ types, thumbnailSize = { width: 150, height: 150 } }: SourcesOptions) {
    if (types.includes('window')) throw new Error('dev/desktop: only screens can be captured.')
    const { width, height } = thumbnailSize
    const thumbnail = new NativeImage(thumbnailSize, {
      pixel: (x, y) => [Math.floor((x * 256) / width), Math.floor((y * 256) / height), 128],
    })
    return [{ id: 'screen:1:0', name: 'Entire screen', display_id: '1', thumbnail, appIcon: null }]
  },
}
