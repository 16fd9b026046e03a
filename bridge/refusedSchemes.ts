/** URL schemes that pages never show as links and the host never opens. */
export const refusedSchemes: ReadonlySet<string> = new Set([
  'file:',
  'javascript:',
  'data:',
  'vbscript:',
  'blob:',
  'about:',
  'chrome:',
  'chrome-extension:',
])
