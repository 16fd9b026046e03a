import { themeTokens } from './tokens'

/** Makes theme tokens available to Tailwind, for classes such as `bg-background-primary`. */
function tokensNamed(prefix: string) {
  const names = Object.keys(themeTokens.light.tokens).filter((name) => name.startsWith(prefix))
  return Object.fromEntries(names.map((name) => [name.slice(prefix.length), `var(${name})`]))
}

/** Colour of secondary text. The theme's own secondary colour is too pale to be legible. */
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
