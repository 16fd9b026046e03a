/** The first `length` characters, without half of a surrogate pair such as an emoji at the end. */
export const cut = (text: string, length: number) =>
  text.slice(0, length).replace(/\p{Surrogate}$/u, '')

/** Cuts a text to at most `limit` characters, with an ellipsis at the end of a longer one. */
export const shorten = (text: string, limit: number) =>
  text.length > limit ? `${cut(text, limit - 1)}…` : text
