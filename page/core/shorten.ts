/** The beginning of a text, without half of a character that takes two units, such as an emoji. */
export const cut = (text: string, length: number) =>
  text.slice(0, length).replace(/\p{Surrogate}$/u, '')

/** A text of at most `limit` characters; where more was, an ellipsis stands for it. */
export const shorten = (text: string, limit: number) =>
  text.length > limit ? `${cut(text, limit - 1)}…` : text
