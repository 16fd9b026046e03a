/**
 * The Latin letter that a key press stands for in a shortcut. On a layout with other letters, such as
 * the Russian one, it is the letter at the same place of a Latin keyboard.
 */
export function letterOf({ key, code }: Pick<KeyboardEvent, 'key' | 'code'>): string | undefined {
  if (/^[a-z]$/i.test(key)) return key.toLowerCase()
  // Where a Latin layout has a punctuation mark, the place means nothing.
  return /^\p{L}$/u.test(key) ? /^Key(.)$/.exec(code)?.[1]?.toLowerCase() : undefined
}
