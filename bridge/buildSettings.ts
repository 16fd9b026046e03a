// The maker's addresses and the services of this build. Check them before you package a release.

export const productSite = 'https://qem.example'

/** Describes the latest release. QEM_RELEASE_MANIFEST overrides it in development. */
export const releaseManifest = 'https://qem.example/qem/release.json'

/** Default partner platform. */
export const platformUrl = 'https://aqo.example'

export const contactEmail = 'partners@quon.example'

/** Site where new users get a key for the recommended provider. */
export const recommendedProviderSite = 'https://platform.deepseek.com'

/** Folder with the files of the brand font; empty for the system's font. */
export const brandFontUrl: string = ''

/** Voice service for signed-in users: main address, then its fallback. */
export const voiceService = {
  recognition: [
    'https://voice.qem.example/extract_text',
    'https://voice2.qem.example/extract_text',
  ],
  synthesis: ['https://speech.qem.example', 'https://speech2.qem.example'],
} as const

export const codeHosting = {
  api: 'https://api.code.example',
  site: 'https://code.example',
  assets: 'https://assets.code.example',
}

/** Only reachable inside the maker's office. QEM_OFFICE_PROBE overrides it in development. */
export const officeProbe = 'http://office.qem.example/health'
