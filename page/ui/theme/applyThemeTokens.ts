import type { ThemeId } from '../../../bridge/settings'
import { remember } from '../remember'
import { systemPrefersDark } from './systemScheme'
import { knownTheme, themeTokens } from './tokens'

/**
 * Storage key of the chosen theme, which is needed before the settings are loaded. The page's
 * inline script reads it too.
 */
const chosenTheme = 'qem.theme'

/** Saves the theme that the next window starts with. Without an id it follows the system. */
export const rememberTheme = (id?: ThemeId) => remember(chosenTheme, id)

/** Theme for the first paint. Also reads the storage keys of earlier versions. */
function themeAtStart(): ThemeId {
  const chosen = localStorage.getItem(chosenTheme)
  if (chosen) return knownTheme(chosen)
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
