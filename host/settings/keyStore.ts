import { safeStorage } from 'electron'

/** The operating system's key store, which encrypts but keeps no text itself. */
export interface KeyStore {
  isAvailable(): boolean
  encrypt(secret: string): Buffer
  decrypt(encrypted: Buffer): string
}

export const systemKeyStore: KeyStore = {
  isAvailable: () =>
    safeStorage.isEncryptionAvailable() &&
    // Without a key store of its own, Linux gets a fixed key that anybody knows.
    (process.platform !== 'linux' || safeStorage.getSelectedStorageBackend() !== 'basic_text'),
  encrypt: (secret) => safeStorage.encryptString(secret),
  decrypt: (encrypted) => safeStorage.decryptString(encrypted),
}
