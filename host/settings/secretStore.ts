import type { Logger } from '../log'
import type { KeyStore } from './keyStore'
import { readRecord, readRecordToReplace, replaceRecord } from './recordFile'

/** Stores named secrets in a file, encrypted by the key store. */
export class SecretStore {
  private readonly inMemory = new Map<string, string>()
  private readonly warnings = new Set<string>()

  constructor(
    private readonly path: string,
    private readonly keyStore: KeyStore,
    private readonly log: Pick<Logger, 'warn'>,
  ) {}

  read(name: string): string | undefined {
    const held = this.inMemory.get(name)
    if (held !== undefined) return held
    try {
      const encrypted = readRecord(this.path)[name]
      if (typeof encrypted !== 'string' || !this.keyStore.isAvailable()) return undefined
      return this.keyStore.decrypt(Buffer.from(encrypted, 'base64'))
    } catch (error) {
      this.warnOnce(`The stored secret ${name} can't be read:`, error)
      return undefined
    }
  }

  /** False when the key store can't encrypt the secret; then nothing has changed. */
  protect(name: string, secret: string): boolean {
    const encrypted = this.encrypt(secret)
    if (!encrypted) return false
    this.save(name, encrypted.toString('base64'))
    this.inMemory.delete(name)
    return true
  }

  /** Stores a changed secret. Without a key store it lasts until the application quits. */
  replace(name: string, secret: string): void {
    if (secret !== '' && this.protect(name, secret)) return
    this.save(name, undefined)
    if (secret === '') {
      this.inMemory.delete(name)
      return
    }
    this.inMemory.set(name, secret)
    this.warnOnce('This system has no key store: new secrets are forgotten when Qem quits.')
  }

  private encrypt(secret: string): Buffer | undefined {
    try {
      return this.keyStore.isAvailable() ? this.keyStore.encrypt(secret) : undefined
    } catch (error) {
      this.warnOnce('The key store refused a secret:', error)
      return undefined
    }
  }

  private save(name: string, encrypted: string | undefined): void {
    const secrets = readRecordToReplace(this.path)
    if (secrets[name] === encrypted) return
    replaceRecord(this.path, { ...secrets, [name]: encrypted })
  }

  private warnOnce(text: string, ...details: unknown[]): void {
    if (this.warnings.has(text)) return
    this.warnings.add(text)
    this.log.warn(text, ...details)
  }
}
