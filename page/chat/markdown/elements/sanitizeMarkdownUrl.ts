const refusedSchemes = new Set([
  'file:',
  'javascript:',
  'data:',
  'vbscript:',
  'blob:',
  'about:',
  'chrome:',
  'chrome-extension:',
])

/** Blanks an address that the application must neither open nor load. */
export const sanitizeMarkdownUrl = (url: string) =>
  URL.canParse(url) && refusedSchemes.has(new URL(url).protocol) ? '' : url
