import type { SystemPreferences } from 'electron'

/** Always granted, because the stand-in never captures the real screen. */
export const systemPreferences: Pick<SystemPreferences, 'getMediaAccessStatus'> = {
  getMediaAccessStatus: () => 'granted',
}
