import { brandFontRules } from './brandFont'
import { knownTheme, type TokenValues, themeTokens } from './tokens'

export interface McpHostStyles {
  variables: TokenValues
  css: { fonts: string }
}

/** The style variables handed to MCP apps. Plain colours follow the app's own colour scheme. */
export function getMcpHostStyles(id = 'light'): McpHostStyles {
  const theme = knownTheme(id)
  const { light, dark } = themeTokens
  const variables = Object.fromEntries(
    Object.entries(themeTokens[theme].tokens).map(([name, value]) => [
      name,
      name.startsWith('--color-') && theme !== 'aura'
        ? `light-dark(${light.tokens[name]}, ${dark.tokens[name]})`
        : value,
    ]),
  )
  return { variables, css: { fonts: brandFontRules() } }
}
