// The maker's addresses and the services of this build. Check them before you package a release.

export const productSite = 'https://qem.example'

/** Tells the newest release. A development start may use another address: QEM_RELEASE_MANIFEST. */
export const releaseManifest = 'https://qem.example/qem/release.json'

/** The partner platform of users who have named no other. */
export const platformUrl = 'https://aqo.example'

export const contactEmail = 'partners@quon.example'

/** Where new users get a key for the provider that they are pointed to. */
export const recommendedProviderSite = 'https://platform.deepseek.com'

/** The folder with the files of the brand font. Without one the system's own font serves. */
export const brandFontUrl: string = ''

/** The voice service of signed-in users: the address to use first, then its backup. */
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

/** Answers only inside the maker's office. A development start may use another: QEM_OFFICE_PROBE. */
export const officeProbe = 'http://office.qem.example/health'
