/** For places that show plain text only. */
export function withoutTags(text: string): string {
  // Behind the last ">" no tag ends. Looking for its end there would take quadratic time.
  const end = text.lastIndexOf('>') + 1
  return text.slice(0, end).replace(/<[^>]*>/g, '') + text.slice(end)
}
