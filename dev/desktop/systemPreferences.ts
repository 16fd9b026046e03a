import type { SystemPreferences } from 'electron'

/** Always granted: the stand-in never captures the real screen, and Chromium asks by itself. */
export const systemPreferences: Pick<
  SystemPreferences,
  'getMediaAccessStatus' | 'askForMediaAccess'
> = {
  getMediaAccessStatus: () => 'granted',
  askForMediaAccess: async () => true,
}
