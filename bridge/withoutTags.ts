/** Removes HTML tags, but no other text between angle brackets, such as an e-mail address. */
export const withoutTags = (text: string): string =>
  text.replace(/<\/?[a-z][\w-]*(\s[^<>]*)?\/?>/gi, '')
