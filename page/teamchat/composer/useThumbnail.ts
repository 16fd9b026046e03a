import { useEffect, useState } from 'react'

/** Twice as large as it is shown, for sharp screens. */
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

/** A small picture of an image file; undefined for other files, and until it has been drawn. */
export function useThumbnail(file: File): string | undefined {
  const [thumbnail, setThumbnail] = useState<string>()
  useEffect(() => {
    if (!file.type.startsWith('image/')) return
    let isNeeded = true
    drawThumbnail(file).then(
      (drawn) => isNeeded && setThumbnail(drawn),
      // Then its name tells what it is.
      () => {},
    )
    return () => {
      isNeeded = false
    }
  }, [file])
  return thumbnail
}
