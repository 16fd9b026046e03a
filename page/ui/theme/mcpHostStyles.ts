import { brandFontRules } from './brandFont'
import { knownTheme, type TokenValues, themeTokens } from './tokens'

export interface McpHostStyles {
  variables: TokenValues
  css: { fonts: string }
}

/**
 * Background colours of states, which apps get as a pale tint. Apps write text in a state's text
 * colour on them, and in our themes both colours are the same.
 */
const statusBackground = /^--color-background-(info|danger|success|warning)$/

/**
 * Style variables for MCP apps. Colours follow the app's colour scheme, except in the aura theme.
 */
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
