const darkScheme = () => window.matchMedia('(prefers-color-scheme: dark)')

export const systemPrefersDark = () => darkScheme().matches

export function onSystemSchemeChange(listener: () => void) {
  const scheme = darkScheme()
  scheme.addEventListener('change', listener)
  return () => scheme.removeEventListener('change', listener)
}
