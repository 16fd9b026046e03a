import * as buildSettings from '../../../bridge/buildSettings'

const weights = { Light: 300, Regular: 400, Medium: 500, Bold: 700 }

/** `@font-face` rules of the brand font; empty if the build sets no URL for its files. */
export function brandFontRules(): string {
  const folder = buildSettings.brandFontUrl
  if (!folder) return ''
  const file = `${folder.replace(/\/+$/, '')}/OrlinSans`
  return Object.entries(weights)
    .map(
      ([name, weight]) =>
        `@font-face { font-family: 'Orlin Sans'; font-style: normal; font-weight: ${weight}; ` +
        `font-display: swap; src: url("${file}-${name}.woff2") format("woff2"), ` +
        `url("${file}-${name}.woff") format("woff"); }`,
    )
    .join('\n')
}

export function installBrandFont() {
  const rules = brandFontRules()
  if (!rules) return
  const style = document.createElement('style')
  style.textContent = rules
  document.head.append(style)
}
