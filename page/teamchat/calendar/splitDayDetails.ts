/** Placeholder that the platform sends for each picture. */
const picture = '图片'

/** Splits details into the first texts, the number of further texts and the number of pictures. */
export function splitDayDetails(details: readonly string[], limit = 5) {
  const lines = details.flatMap((detail) => detail.trim() || [])
  const texts = lines.filter((line) => line !== picture)
  return {
    texts: texts.slice(0, limit),
    hiddenCount: Math.max(0, texts.length - limit),
    imageCount: lines.length - texts.length,
  }
}
