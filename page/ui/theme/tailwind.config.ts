import { themeTokens } from './tokens'

/** Names every colour and shadow token to Tailwind, so that `bg-background-primary` follows the theme. */
function tokensNamed(prefix: string) {
  const names = Object.keys(themeTokens.light.tokens).filter((name) => name.startsWith(prefix))
  return Object.fromEntries(names.map((name) => [name.slice(prefix.length), `var(${name})`]))
}

export default {
  theme: {
    extend: {
      colors: {
        ...tokensNamed('--color-'),
        // For text that steps back. The secondary colour alone is too pale to be read with ease.
        'text-quiet':
          'color-mix(in srgb, var(--color-text-secondary) 55%, var(--color-text-primary))',
      },
      boxShadow: tokensNamed('--shadow-'),
    },
  },
}
