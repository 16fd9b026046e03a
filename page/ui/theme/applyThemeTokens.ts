import type { ThemeId } from '../../../bridge/settings'
import { systemPrefersDark } from './systemScheme'
import { knownTheme, themeTokens } from './tokens'

/** Earlier versions kept the theme in the page's storage; the settings replace it soon after start. */
function themeAtStart(): ThemeId {
  if (localStorage.getItem('use_system_theme') === 'false') {
    return knownTheme(localStorage.getItem('theme'))
  }
  return systemPrefersDark() ? 'dark' : 'light'
}

export function applyThemeTokens(id: string = themeAtStart()) {
  for (const [name, value] of Object.entries(themeTokens[knownTheme(id)].tokens)) {
    document.documentElement.style.setProperty(name, value)
  }
}
