/** The platform's word for a picture. */
const picture = '图片'

/** The lines of an item: some to begin with, and how much there is besides. */
export function splitDayDetails(details: readonly string[], limit = 5) {
  const lines = details.flatMap((detail) => detail.trim() || [])
  const texts = lines.filter((line) => line !== picture)
  return {
    texts: texts.slice(0, limit),
    hiddenCount: Math.max(0, texts.length - limit),
    imageCount: lines.length - texts.length,
  }
}
