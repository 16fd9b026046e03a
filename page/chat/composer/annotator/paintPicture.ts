import type { Annotation } from './annotation'
import { drawAnnotation, type Surface } from './drawAnnotation'

/** At least 1 × 1 pixels, since exporting an empty canvas gives no picture. */
export const getPictureSize = ({ naturalWidth, naturalHeight }: HTMLImageElement) => ({
  width: naturalWidth || 1,
  height: naturalHeight || 1,
})

export function paintPicture(
  surface: Surface,
  picture: HTMLImageElement,
  annotations: readonly Annotation[],
  scale: number,
) {
  const { width, height } = surface.canvas
  surface.clearRect(0, 0, width, height)
  surface.drawImage(picture, 0, 0, width, height)
  for (const annotation of annotations) drawAnnotation(surface, annotation, scale)
}

/** Returns the annotated picture as the data URL of a PNG. */
export function exportPicture(
  picture: HTMLImageElement,
  annotations: readonly Annotation[],
): string {
  const canvas = Object.assign(document.createElement('canvas'), getPictureSize(picture))
  const surface = canvas.getContext('2d')
  if (surface) paintPicture(surface, picture, annotations, 1)
  return canvas.toDataURL('image/png')
}
