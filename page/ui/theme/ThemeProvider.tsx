import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react'
import type { HostEventListener } from '../../../bridge/hostEvents'
import type { ThemeId } from '../../../bridge/settings'
import { applyThemeTokens, rememberTheme } from './applyThemeTokens'
import { getMcpHostStyles, type McpHostStyles } from './mcpHostStyles'
import { onSystemSchemeChange, systemPrefersDark } from './systemScheme'
import { knownTheme, type ThemeVariant, themeTokens } from './tokens'

export type ThemePreference = ThemeId | 'system'

interface Theme {
  userThemePreference: ThemePreference
  setUserThemePreference: (preference: ThemePreference) => void
  resolvedThemeId: ThemeId
  resolvedTheme: ThemeVariant
  mcpHostStyles: McpHostStyles
}

const ThemeContext = createContext<Theme | undefined>(undefined)

export function useTheme(): Theme {
  const theme = useContext(ThemeContext)
  if (!theme) throw new Error('useTheme must be used within a ThemeProvider')
  return theme
}

const resolve = (preference: ThemePreference, systemDark: boolean): ThemeId =>
  preference === 'system' ? (systemDark ? 'dark' : 'light') : preference

async function savePreference(preference: ThemePreference) {
  try {
    await hostBridge.setSetting('useSystemTheme', preference === 'system')
    if (preference !== 'system') await hostBridge.setSetting('theme', preference)
  } catch (error) {
    console.error('[ThemeContext] Failed to save theme settings:', error)
  }
}

async function readPreference(): Promise<ThemePreference> {
  try {
    const [useSystem, theme] = await Promise.all([
      hostBridge.getSetting('useSystemTheme'),
      hostBridge.getSetting('theme'),
    ])
    return useSystem ? 'system' : knownTheme(theme)
  } catch (error) {
    console.error('[ThemeContext] Failed to load theme settings:', error)
    return 'light'
  }
}

function applyToDocument(id: ThemeId) {
  const root = document.documentElement
  const { variant } = themeTokens[id]
  root.classList.remove('light', 'dark')
  root.classList.add(variant)
  root.style.colorScheme = variant
  applyThemeTokens(id)
  root.dataset.theme = id
}

export function ThemeProvider({ children }: { children: ReactNode }) {
  // Undefined until the settings are loaded. Until then the document keeps its initial theme.
  const [preference, setPreference] = useState<ThemePreference>()
  const systemDark = useSyncExternalStore(onSystemSchemeChange, systemPrefersDark)
  const resolvedThemeId = resolve(preference ?? 'light', systemDark)

  useEffect(() => {
    let live = true
    readPreference().then((stored) => {
      if (live) setPreference((chosen) => chosen ?? stored)
    })
    const follow: HostEventListener<'theme-changed'> = (_event, change) => {
      const next = change.useSystemTheme ? 'system' : knownTheme(change.theme)
      setPreference(next)
      savePreference(next)
    }
    hostBridge.on('theme-changed', follow)
    return () => {
      live = false
      hostBridge.off('theme-changed', follow)
    }
  }, [])

  useEffect(() => {
    if (!preference) return
    applyToDocument(resolvedThemeId)
    rememberTheme(preference === 'system' ? undefined : preference)
  }, [preference, resolvedThemeId])

  const setUserThemePreference = useCallback(async (next: ThemePreference) => {
    setPreference(next)
    await savePreference(next)
    const theme = resolve(next, systemPrefersDark())
    hostBridge.broadcastThemeChange({
      mode: themeTokens[theme].variant,
      useSystemTheme: next === 'system',
      theme,
    })
  }, [])

  const theme = useMemo(
    () => ({
      userThemePreference: preference ?? 'light',
      setUserThemePreference,
      resolvedThemeId,
      resolvedTheme: themeTokens[resolvedThemeId].variant,
      mcpHostStyles: getMcpHostStyles(resolvedThemeId),
    }),
    [preference, setUserThemePreference, resolvedThemeId],
  )
  return <ThemeContext value={theme}>{children}</ThemeContext>
}
