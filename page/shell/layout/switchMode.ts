export type PlatformMode = 'aqo' | 'hox'

/** Why the mode stayed as it was. */
export type Refusal =
  | { reason: 'notConfigured' }
  | { reason: 'unauthorized' | 'unreachable'; url: string; detail: string }

/** Chooses the backend of windows to come. Nothing is written unless that backend would answer. */
export async function switchMode(mode: PlatformMode): Promise<Refusal | undefined> {
  const site = await hostBridge.getSetting('externalQemd')
  const { url, secret } = site
  if (mode === 'aqo') {
    // Without a site there is no HOX mode to leave, so this is a default that stands in for a
    // record that couldn't be read. Written back, it would wipe the site's address and secret.
    if (!url.trim()) throw new Error('The connection to the HOX site could not be read.')
    await hostBridge.setSetting('externalQemd', { ...site, enabled: false })
    return undefined
  }

  if (!url.trim()) return { reason: 'notConfigured' }
  const { ok, code, detail = '—' } = await hostBridge.hoxProbe({ url, secret })
  if (!ok) {
    return { reason: code === 'unauthorized' ? code : 'unreachable', url, detail }
  }
  await hostBridge.setSetting('externalQemd', { ...site, enabled: true })
  return undefined
}
