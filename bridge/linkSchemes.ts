/** Schemes of the web and of well-known applications, which open without a question. */
export const knownSchemes: ReadonlySet<string> = new Set(
  `http: https: mailto: tel: sms: facetime: facetime-audio: slack: discord: tg: telegram: whatsapp:
  skype: msteams: vscode: vscode-insiders: vscodium: jetbrains: sublime: atom: github-mac:
  github-windows: sourcetree: cursor: spotify: music: itmss: vlc: zoommtg: zoomus: webex: meet:
  notion: obsidian: bear: things: omnifocus: todoist: evernote: onenote: dropbox: googledrive:
  onedrive: googlechrome: firefox: safari: qem:`.split(/\s+/),
)

/** Addresses that neither a page shows as a link nor the host opens. */
export const refusedSchemes: ReadonlySet<string> = new Set([
  'file:',
  'javascript:',
  'data:',
  'vbscript:',
  'blob:',
  'about:',
  'chrome:',
  'chrome-extension:',
])
