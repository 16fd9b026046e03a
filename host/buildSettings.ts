/** The services that this build of the application reaches on the network. */

export const codeHosting = {
  api: 'https://api.code.example',
  site: 'https://code.example',
  assets: 'https://assets.code.example',
}

export const makerSite = 'https://qem.example'

/** Tells the newest release. A development start may use another address: QEM_RELEASE_MANIFEST. */
export const releaseManifest = `${makerSite}/qem/release.json`

/** The voice service of signed-in users: the address to use first, then its backup. */
export const voiceService = {
  recognition: [
    'https://voice.qem.example/extract_text',
    'https://voice2.qem.example/extract_text',
  ],
  synthesis: ['https://speech.qem.example', 'https://speech2.qem.example'],
} as const

/** The partner platform of users who have named no other. */
export const aqoServer = 'https://aqo.example'

/** Answers only inside the maker's office. A development start may use another: QEM_OFFICE_PROBE. */
export const officeProbe = 'http://office.qem.example/health'
