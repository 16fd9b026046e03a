import { type AppSettings, defaultSettings, type SettingKey } from '../settings'
import type { MemberCalls } from './memberCalls'

/** Settings that earlier versions kept in localStorage. Old entries override the host's value. */
const legacyEntries: {
  [Key in SettingKey]?: { name: string; read(text: string): AppSettings[Key] | undefined }
} = {
  theme: {
    name: 'theme',
    read: (text) => (text === 'dark' || text === 'light' ? text : undefined),
  },
  useSystemTheme: { name: 'use_system_theme', read: (text) => text === 'true' },
  responseStyle: {
    name: 'response_style',
    read: (text) => (text === 'concise' || text === 'detailed' ? text : undefined),
  },
  showPricing: { name: 'show_pricing', read: (text) => text === 'true' },
  seenAnnouncementIds: { name: 'seenAnnouncementIds', read: readIds },
}

function readIds(text: string): string[] | undefined {
  try {
    const ids: unknown = JSON.parse(text)
    return Array.isArray(ids) ? ids.map(String) : undefined
  } catch {
    return undefined
  }
}

/** Never rejects: falls back on the default when the host can't answer. */
export async function getSetting<Key extends SettingKey>(
  host: Pick<MemberCalls, 'readSetting'>,
  key: Key,
): Promise<AppSettings[Key]> {
  try {
    const entry = legacyEntries[key]
    const text = entry && localStorage.getItem(entry.name)
    const legacy = typeof text === 'string' ? entry?.read(text) : undefined
    // The host's answer has the type that belongs to this key.
    return legacy ?? ((await host.readSetting(key)) as AppSettings[Key])
  } catch (error) {
    console.error(`Failed to get setting '${key}', using default`, error)
    return defaultSettings[key]
  }
}

export async function setSetting<Key extends SettingKey>(
  host: Pick<MemberCalls, 'writeSetting'>,
  key: Key,
  value: AppSettings[Key],
): Promise<void> {
  const entry = legacyEntries[key]
  if (entry) localStorage.removeItem(entry.name)
  await host.writeSetting(key, value)
}
