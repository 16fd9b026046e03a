/** Chromium shares no screen, so there is nothing to refuse. */
export const systemPreferences = { getMediaAccessStatus: () => 'granted' as const }
