/** Addresses that neither a page shows as a link nor the host opens. */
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
