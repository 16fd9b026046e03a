/** What the Control key is called on keyboards in the page's language. */
export const controlKeyName = (): string =>
  /^de\b/.test(document.documentElement.lang) ? 'Strg' : 'Ctrl'
