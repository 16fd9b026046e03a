import type { ThemeId } from '../../../bridge/settings'

export type ThemeVariant = 'light' | 'dark'
export type TokenValues = Record<string, string>

/**
 * On Windows in Chinese, `monospace` alone is a thin, old typeface. Elsewhere it stays alone, because
 * browsers then fit its size to the text around it. Tailwind reads the tokens without a host.
 */
const monospace = globalThis.hostBridge?.platform === 'win32' ? 'Consolas, monospace' : 'monospace'

const sharedTokens: TokenValues = {
  '--font-sans': "'Orlin Sans', sans-serif",
  '--font-mono': monospace,
  '--font-weight-normal': '400',
  '--font-weight-medium': '500',
  '--font-weight-semibold': '600',
  '--font-weight-bold': '700',
  '--font-text-xs-size': '0.75rem',
  '--font-text-sm-size': '0.875rem',
  '--font-text-md-size': '1rem',
  '--font-text-lg-size': '1.125rem',
  '--font-heading-xs-size': '1rem',
  '--font-heading-sm-size': '1.125rem',
  '--font-heading-md-size': '1.25rem',
  '--font-heading-lg-size': '1.5rem',
  '--font-heading-xl-size': '1.875rem',
  '--font-heading-2xl-size': '2.25rem',
  '--font-heading-3xl-size': '3rem',
  '--font-text-xs-line-height': '1rem',
  '--font-text-sm-line-height': '1.25rem',
  '--font-text-md-line-height': '1.5rem',
  '--font-text-lg-line-height': '1.75rem',
  '--font-heading-xs-line-height': '1.5rem',
  '--font-heading-sm-line-height': '1.75rem',
  '--font-heading-md-line-height': '1.75rem',
  '--font-heading-lg-line-height': '2rem',
  '--font-heading-xl-line-height': '2.25rem',
  '--font-heading-2xl-line-height': '2.5rem',
  '--font-heading-3xl-line-height': '3.5rem',
  '--border-radius-xs': '2px',
  '--border-radius-sm': '4px',
  '--border-radius-md': '8px',
  '--border-radius-lg': '12px',
  '--border-radius-xl': '16px',
  '--border-radius-full': '9999px',
  '--border-width-regular': '1px',
}

const auraFont = `ui-monospace, "SFMono-Regular", "Menlo", "Cascadia Mono", "Segoe UI Mono", ${monospace}`

/** Tokens that differ between the themes, with their values in light, dark and aura. */
const themedTokens: Record<string, readonly [light: string, dark: string, aura: string]> = {
  '--color-background-primary': ['#ffffff', '#22252a', '#15141b'],
  '--color-background-secondary': ['#f4f6f7', '#3f434b', '#1a1921'],
  '--color-background-tertiary': ['#e3e6ea', '#474e57', '#201e2b'],
  '--color-background-inverse': ['#000000', '#cbd1d6', '#a277ff'],
  '--color-background-ghost': ['transparent', 'transparent', 'transparent'],
  '--color-background-info': ['#5c98f9', '#7cacff', '#82e2ff'],
  '--color-background-danger': ['#f94b4b', '#ff6b6b', '#ff6767'],
  '--color-background-success': ['#91cb80', '#a3d795', '#61ffca'],
  '--color-background-warning': ['#fbcd44', '#ffd966', '#ffca85'],
  '--color-background-disabled': ['#e3e6ea', '#474e57', '#25232f'],
  '--color-text-primary': ['#3f434b', '#ffffff', '#edecee'],
  '--color-text-secondary': ['#878787', '#878787', '#8a8282'],
  '--color-text-tertiary': ['#a7b0b9', '#606c7a', '#6d6d6d'],
  '--color-text-inverse': ['#ffffff', '#000000', '#15141b'],
  '--color-text-ghost': ['#878787', '#878787', '#8a8282'],
  '--color-text-info': ['#5c98f9', '#7cacff', '#82e2ff'],
  '--color-text-danger': ['#f94b4b', '#ff6b6b', '#ff6767'],
  '--color-text-success': ['#91cb80', '#a3d795', '#61ffca'],
  '--color-text-warning': ['#fbcd44', '#ffd966', '#ffca85'],
  '--color-text-disabled': ['#cbd1d6', '#525b68', '#525b68'],
  '--color-border-primary': ['#e3e6ea', '#3f434b', '#2d2b38'],
  '--color-border-secondary': ['#e3e6ea', '#525b68', '#47415a'],
  '--color-border-tertiary': ['#cbd1d6', '#474e57', '#4e496c'],
  '--color-border-inverse': ['#000000', '#ffffff', '#edecee'],
  '--color-border-ghost': ['transparent', 'transparent', 'transparent'],
  '--color-border-info': ['#5c98f9', '#7cacff', '#82e2ff'],
  '--color-border-danger': ['#f94b4b', '#ff6b6b', '#ff6767'],
  '--color-border-success': ['#91cb80', '#a3d795', '#61ffca'],
  '--color-border-warning': ['#fbcd44', '#ffd966', '#ffca85'],
  '--color-border-disabled': ['#e3e6ea', '#3f434b', '#2d2b38'],
  '--color-ring-primary': ['#e3e6ea', '#525b68', '#47415a'],
  '--color-ring-secondary': ['#cbd1d6', '#474e57', '#2d2b38'],
  '--color-ring-inverse': ['#ffffff', '#000000', '#15141b'],
  '--color-ring-info': ['#5c98f9', '#7cacff', '#82e2ff'],
  '--color-ring-danger': ['#f94b4b', '#ff6b6b', '#ff6767'],
  '--color-ring-success': ['#91cb80', '#a3d795', '#61ffca'],
  '--color-ring-warning': ['#fbcd44', '#ffd966', '#ffca85'],
  ...shadow('--shadow-hairline', '0 0 0 1px rgba(0, 0, 0, 0.05)', '0 0 0 1px rgba(0, 0, 0, 0.2)'),
  ...shadow('--shadow-sm', '0 1px 2px 0 rgba(0, 0, 0, 0.05)', '0 1px 2px 0 rgba(0, 0, 0, 0.2)'),
  ...shadow(
    '--shadow-md',
    '0 4px 6px -1px rgba(0, 0, 0, 0.1), 0 2px 4px -2px rgba(0, 0, 0, 0.1)',
    '0 4px 6px -1px rgba(0, 0, 0, 0.3), 0 2px 4px -2px rgba(0, 0, 0, 0.2)',
  ),
  ...shadow(
    '--shadow-lg',
    '0 10px 15px -3px rgba(0, 0, 0, 0.1), 0 4px 6px -4px rgba(0, 0, 0, 0.1)',
    '0 10px 15px -3px rgba(0, 0, 0, 0.3), 0 4px 6px -4px rgba(0, 0, 0, 0.2)',
  ),
}

function shadow(name: string, light: string, dark: string) {
  return { [name]: [light, dark, dark] as const }
}

const column = (index: 0 | 1 | 2): TokenValues =>
  Object.fromEntries(Object.entries(themedTokens).map(([name, values]) => [name, values[index]]))

export const themeTokens: Record<ThemeId, { variant: ThemeVariant; tokens: TokenValues }> = {
  light: { variant: 'light', tokens: { ...sharedTokens, ...column(0) } },
  dark: { variant: 'dark', tokens: { ...sharedTokens, ...column(1) } },
  aura: {
    variant: 'dark',
    tokens: { ...sharedTokens, '--font-sans': auraFont, '--font-mono': auraFont, ...column(2) },
  },
}

/** Returns the light theme for unknown ids. */
export const knownTheme = (id: string | null | undefined): ThemeId =>
  id === 'dark' || id === 'aura' ? id : 'light'
