/** Suggested schedule name, made from the recipe's title. */
export const slugifyScheduleName = (title: string): string =>
  title
    .toLowerCase()
    .replace(/[^\p{L}\p{M}\p{N}-]/gu, '-')
    .replace(/-+/g, '-')
