import { themeTokens } from './tokens'

/** Names every colour and shadow token to Tailwind, so that `bg-background-primary` follows the theme. */
function tokensNamed(prefix: string) {
  const names = Object.keys(themeTokens.light.tokens).filter((name) => name.startsWith(prefix))
  return Object.fromEntries(names.map((name) => [name.slice(prefix.length), `var(${name})`]))
}

/** For text that steps back. The secondary colour alone is too pale to be read with ease. */
const quiet = 'color-mix(in srgb, var(--color-text-secondary) 55%, var(--color-text-primary))'

export default {
  theme: {
    extend: {
      colors: {
        ...tokensNamed('--color-'),
        'text-quiet': quiet,
        'text-secondary': quiet,
        'text-info': 'var(--legible-info)',
        'text-danger': 'var(--legible-danger)',
        'text-success': 'var(--legible-success)',
        'text-warning': 'var(--legible-warning)',
      },
      boxShadow: tokensNamed('--shadow-'),
    },
  },
}
