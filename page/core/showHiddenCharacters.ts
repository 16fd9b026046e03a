/**
 * Characters that nobody sees, though they turn the writing direction, end a line or hide a part of
 * a text. Line breaks, tabs and the colour mark of emoji do only what they show.
 */
const hidden =
  /(?!\r\n|\n|\t|\ufe0f)[\u2800\p{Cc}\p{Cf}\p{Zl}\p{Zp}\p{Default_Ignorable_Code_Point}]/gu

function nameCharacter(character: string) {
  const code = character.codePointAt(0)?.toString(16).toUpperCase().padStart(4, '0')
  return `[U+${code}]`
}

/** The text with each such character named, for whoever is to decide about the text. */
export const showHiddenCharacters = (text: string): string => text.replace(hidden, nameCharacter)

/** The same for a name or a command within a sentence, where only blanks may pass for blanks. */
export const showHiddenInLine = (text: string): string =>
  showHiddenCharacters(text).replace(/[^\S ]/g, nameCharacter)
