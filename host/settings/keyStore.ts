import { safeStorage } from 'electron'

/** The operating system's key store. It only encrypts; the result has to be stored elsewhere. */
export interface KeyStore {
  isAvailable(): boolean
  encrypt(secret: string): Buffer
  decrypt(encrypted: Buffer): string
}

export const systemKeyStore: KeyStore = {
  isAvailable: () =>
    safeStorage.isEncryptionAvailable() &&
    // On Linux without a key store, the runtime encrypts with a publicly known key.
    (process.platform !== 'linux' || safeStorage.getSelectedStorageBackend() !== 'basic_text'),
  encrypt: (secret) => safeStorage.encryptString(secret),
  decrypt: (encrypted) => safeStorage.decryptString(encrypted),
}
