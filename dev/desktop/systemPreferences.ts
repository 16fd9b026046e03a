import type { SystemPreferences } from 'electron'

/** Chromium shares no screen, so there is nothing to refuse. */
export const systemPreferences: Pick<SystemPreferences, 'getMediaAccessStatus'> = {
  getMediaAccessStatus: () => 'granted',
}
