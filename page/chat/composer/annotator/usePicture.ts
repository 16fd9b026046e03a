/*
 * Decodes the image before handing it out, so it can be drawn at once. The cleanup's flag discards
 * a result that arrives after `src` changed or the component unmounted.
 */
import { useEffect, useState } from 'react'

/** Loads an image. Undefined while it loads. */
export function usePicture(src: string): HTMLImageElement | 'failed' | undefined {
  const [picture, setPicture] = useState<HTMLImageElement | 'failed'>()
  useEffect(() => {
    let isWanted = true
    const image = new Image()
    image.src = src
    const finish = (result: HTMLImageElement | 'failed') => isWanted && setPicture(result)
    image.decode().then(
      () => finish(image),
      () => finish('failed'),
    )
    return () => {
      isWanted = false
    }
  }, [src])
  return picture
}
