import type { SourcesOptions } from 'electron'
import { NativeImage } from './nativeImage'

export const desktopCapturer = {
  /** One screen with a test card: red tells a pixel's x, green its y, both from 0 to 255. */
  async getSources({ types, thumbnailSize = { width: 150, height: 150 } }: SourcesOptions) {
    if (types.includes('window')) throw new Error('dev/desktop: only screens can be captured.')
    const { width, height } = thumbnailSize
    const thumbnail = new NativeImage(thumbnailSize, {
      pixel: (x, y) => [Math.floor((x * 256) / width), Math.floor((y * 256) / height), 128],
    })
    return [{ id: 'screen:1:0', name: 'Entire screen', display_id: '1', thumbnail, appIcon: null }]
  },
}
