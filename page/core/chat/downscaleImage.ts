/** Converts an image to a JPEG whose longer side has at most `longestSide` pixels. */
export async function downscaleImageDataUrl(
  source: string,
  { longestSide = 1024, quality = 0.85 } = {},
): Promise<string> {
  const image = new Image()
  image.src = source
  try {
    await image.decode()
  } catch (cause) {
    throw new Error('Failed to load image', { cause })
  }
  const { naturalWidth, naturalHeight } = image
  const longer = Math.max(naturalWidth, naturalHeight, longestSide)
  const scaled = (side: number) => Math.max(1, Math.floor((side * longestSide) / longer))

  const canvas = document.createElement('canvas')
  canvas.width = scaled(naturalWidth)
  canvas.height = scaled(naturalHeight)
  const context = canvas.getContext('2d')
  if (!context) throw new Error('Failed to get canvas context')
  // JPEG has no transparency: transparent areas would turn black.
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', quality)
}
