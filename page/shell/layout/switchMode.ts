import { changeExternalQemd, readExternalQemd } from '../../core/session/platformMode'

export type PlatformMode = 'aqo' | 'hox'

/** Why the mode wasn't switched. */
export type Refusal =
  | { reason: 'notConfigured' }
  | { reason: 'unauthorized' | 'unreachable'; url: string; detail: string }

/** Chooses the backend for new windows. Changes nothing if the Hox site can't be reached. */
export async function switchMode(mode: PlatformMode): Promise<Refusal | undefined> {
  if (mode === 'aqo') {
    await changeExternalQemd({ enabled: false })
    return undefined
  }

  const { url, secret } = await readExternalQemd()
  if (!url.trim()) return { reason: 'notConfigured' }
  const { ok, code, detail = '—' } = await hostBridge.hoxProbe({ url, secret })
  if (!ok) {
    return { reason: code === 'unauthorized' ? code : 'unreachable', url, detail }
  }
  await changeExternalQemd({ enabled: true })
  return undefined
}
