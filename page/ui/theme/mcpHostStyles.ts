import { brandFontRules } from './brandFont'
import { knownTheme, type TokenValues, themeTokens } from './tokens'

export interface McpHostStyles {
  variables: TokenValues
  css: { fonts: string }
}

/**
 * Apps write the text colour of a status on its background colour. Both have one value here, so apps
 * get a pale background.
 */
const statusBackground = /^--color-background-(info|danger|success|warning)$/

/** The style variables handed to MCP apps. Plain colours follow the app's own colour scheme. */
export function getMcpHostStyles(id = 'light'): McpHostStyles {
  const theme = knownTheme(id)
  const { light, dark } = themeTokens
  const valueFor = (name: string, value: string) => {
    const ownValue =
      name.startsWith('--color-') && theme !== 'aura'
        ? `light-dark(${light.tokens[name]}, ${dark.tokens[name]})`
        : value
    return statusBackground.test(name)
      ? `color-mix(in srgb, ${ownValue} 15%, transparent)`
      : ownValue
  }
  const variables = Object.fromEntries(
    Object.entries(themeTokens[theme].tokens).map(([name, value]) => [name, valueFor(name, value)]),
  )
  return { variables, css: { fonts: brandFontRules() } }
}
