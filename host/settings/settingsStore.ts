import { join } from 'node:path'
import type { AppSettings } from '../../bridge/settings'
import type { Logger } from '../log'
import { isRecord } from '../records'
import type { KeyStore } from './keyStore'
import { readRecord, readRecordToReplace, replaceRecord, type StoredRecord } from './recordFile'
import { secretSettings } from './secretSettings'
import { SecretStore } from './secretStore'
import { withDefaults } from './withDefaults'

type SecretSetting = (typeof secretSettings)[number]

const secretName = (member: SecretSetting) => member.join('.')

/** The user's settings on disk. There is no cache: each read sees the latest write. */
export class SettingsStore {
  private readonly path: string
  private readonly secrets: SecretStore

  constructor(
    folder: string,
    keyStore: KeyStore,
    private readonly log: Pick<Logger, 'warn' | 'error'>,
  ) {
    this.path = join(folder, 'settings.json')
    this.secrets = new SecretStore(join(folder, 'secrets.json'), keyStore, log)
  }

  load(): AppSettings {
    return this.complete(this.stored())
  }

  /** Content of the file, without defaults. */
  stored(): StoredRecord {
    try {
      return readRecord(this.path)
    } catch (error) {
      this.log.error('Failed to read settings.json, using defaults:', error)
      return {}
    }
  }

  /** Throws when the change can't be saved; the file then stays unchanged. */
  update(change: (settings: AppSettings) => void): void {
    const stored = readRecordToReplace(this.path)
    const settings = this.complete(stored)
    const before = secretSettings.map((member) => textOf({ ...settings }, member))
    change(settings)

    const record: StoredRecord = structuredClone({ ...settings })
    secretSettings.forEach((member, index) => {
      const secret = textOf(record, member)
      if (secret !== before[index]) this.secrets.replace(secretName(member), secret)
      else if (secret !== '' && secret === textOf(stored, member)) {
        // Keep a plain-text secret of an earlier version until the key store has taken it.
        if (!this.secrets.protect(secretName(member), secret)) return
      }
      remove(record, member)
    })
    replaceRecord(this.path, record)
  }

  private complete(stored: StoredRecord): AppSettings {
    const settings = withDefaults(stored)
    for (const member of secretSettings) {
      const secret = this.secrets.read(secretName(member))
      if (secret === undefined) continue
      if (member[0] === 'externalQemd') settings.externalQemd[member[1]] = secret
      else settings.kestroVoice[member[1]] = secret
    }
    return settings
  }
}

function textOf(record: StoredRecord, [section, field]: SecretSetting): string {
  const fields = record[section]
  const value = isRecord(fields) ? fields[field] : undefined
  return typeof value === 'string' ? value : ''
}

function remove(record: StoredRecord, [section, field]: SecretSetting): void {
  const fields = record[section]
  if (isRecord(fields)) delete fields[field]
}
