/** A text of at most `limit` characters; where more was, an ellipsis stands for it. */
export const shorten = (text: string, limit: number) =>
  text.length > limit ? `${text.slice(0, limit - 1)}…` : text
