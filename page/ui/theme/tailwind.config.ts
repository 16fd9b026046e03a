import { themeTokens } from './tokens'

/** Names every colour and shadow token to Tailwind, so that `bg-background-primary` follows the theme. */
function tokensNamed(prefix: string) {
  const names = Object.keys(themeTokens.light.tokens).filter((name) => name.startsWith(prefix))
  return Object.fromEntries(names.map((name) => [name.slice(prefix.length), `var(${name})`]))
}

export default {
  theme: {
    extend: {
      colors: tokensNamed('--color-'),
      boxShadow: tokensNamed('--shadow-'),
    },
  },
}
