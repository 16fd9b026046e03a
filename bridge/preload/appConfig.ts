import type { AppConfig, WindowConfig } from '../windowConfig'

/** The window's configuration, except that `QEM_LOCALE` is read from the host at each access. */
export function createAppConfig(
  config: WindowConfig,
  currentLocale: () => string | undefined,
): AppConfig {
  const liveLocale = () => {
    try {
      return currentLocale() ?? config.QEM_LOCALE
    } catch {
      return config.QEM_LOCALE
    }
  }
  const getAll = () => ({ ...config, QEM_LOCALE: liveLocale() })
  return { getAll, get: (key) => (key === 'QEM_LOCALE' ? getAll() : config)[key] }
}
