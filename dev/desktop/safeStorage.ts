import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type { SafeStorage } from 'electron'
import { app } from './app'

/**
 * Reads the encryption key from a file that replaces the system's key store. DESKTOP_KEY_STORE=none
 * simulates a system without one.
 */
function readKey(): Buffer {
  const file = join(app.getPath('userData'), 'key-store')
  if (!existsSync(file)) {
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(file, randomBytes(32), { mode: 0o600 })
  }
  return readFileSync(file)
}

const hasKeyStore = () => process.env.DESKTOP_KEY_STORE !== 'none'

export const safeStorage = {
  isEncryptionAvailable: () => app.isReady(),
  getSelectedStorageBackend: () => {
    if (!app.isReady()) return 'unknown'
    return hasKeyStore() ? 'gnome_libsecret' : 'basic_text'
  },
  encryptString(text: string): Buffer {
    const start = randomBytes(12)
    const cipher = createCipheriv('aes-256-gcm', readKey(), start)
    const encrypted = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()])
    return Buffer.concat([start, cipher.getAuthTag(), encrypted])
  },
  decryptString(encrypted: Buffer): string {
    const decipher = createDecipheriv('aes-256-gcm', readKey(), encrypted.subarray(0, 12))
    decipher.setAuthTag(encrypted.subarray(12, 28))
    return Buffer.concat([decipher.update(encrypted.subarray(28)), decipher.final()]).toString(
      'utf8',
    )
  },
} satisfies Partial<SafeStorage>
