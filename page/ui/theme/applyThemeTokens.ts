import type { ThemeId } from '../../../bridge/settings'
import { remember } from '../remember'
import { systemPrefersDark } from './systemScheme'
import { knownTheme, themeTokens } from './tokens'

/** The page paints before the settings answer. Its inline script reads this too. */
const chosenTheme = 'qem.theme'

/** Lets the next window begin in the theme that the user has chosen; none follows the system. */
export const rememberTheme = (id?: ThemeId) => remember(chosenTheme, id)

/** Earlier versions kept the theme in the page's storage too, under other names. */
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
