/**
 * Invisible characters that turn the writing direction, end a line or hide a part of a text. Line
 * breaks, tabs and the emoji variation selector are harmless.
 */
const hidden =
  /(?!\r\n|\n|\t|\ufe0f)[\u2800\p{Cc}\p{Cf}\p{Zl}\p{Zp}\p{Default_Ignorable_Code_Point}]/gu

function nameCharacter(character: string) {
  const code = character.codePointAt(0)?.toString(16).toUpperCase().padStart(4, '0')
  return `[U+${code}]`
}

/** Replaces invisible characters by their names, for a text that the user must judge. */
export const showHiddenCharacters = (text: string): string => text.replace(hidden, nameCharacter)

/** The same for a name or command within a sentence: any blank but a plain space is named too. */
export const showHiddenInLine = (text: string): string =>
  showHiddenCharacters(text).replace(/[^\S ]/g, nameCharacter)
