import { useEffect, useState } from 'react'

/** Twice the displayed height, for high-density screens. */
const height = 128

async function drawThumbnail(file: File): Promise<string> {
  const picture = await createImageBitmap(file, { resizeHeight: height, resizeQuality: 'medium' })
  const canvas = document.createElement('canvas')
  canvas.width = picture.width
  canvas.height = picture.height
  canvas.getContext('2d')?.drawImage(picture, 0, 0)
  picture.close()
  return canvas.toDataURL('image/png')
}

/** Thumbnail of an image file; undefined for other files, and until it has been drawn. */
export function useThumbnail(file: File): string | undefined {
  const [thumbnail, setThumbnail] = useState<string>()
  useEffect(() => {
    if (!file.type.startsWith('image/')) return
    let isNeeded = true
    drawThumbnail(file).then(
      (drawn) => isNeeded && setThumbnail(drawn),
      // Without a thumbnail the file's name is shown.
      () => {},
    )
    return () => {
      isNeeded = false
    }
  }, [file])
  return thumbnail
}
