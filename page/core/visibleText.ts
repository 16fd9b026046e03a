/** Characters that show nothing, break lines, or turn the direction of the text around them. */
const hidden = /[\p{Cc}\p{Cf}\p{Zl}\p{Zp}]/gu

/** For what a stranger has written and the user decides about: it can't look like something else. */
export const toVisibleText = (text: string): string =>
  text.replace(hidden, (character) => `\\u{${character.codePointAt(0)?.toString(16)}}`)
