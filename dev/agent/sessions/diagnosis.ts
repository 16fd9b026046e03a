import { arch, platform, release } from 'node:os'
import { extensionName } from '../extensions/entries'
import { configuration } from '../state/configuration'
import { version } from '../version'
import { readHistory } from './history'
import type { SessionRecord } from './sessions'

/** What a report of a problem tells; secrets lie elsewhere and never get in. */
export function diagnose(session: SessionRecord, level: 'summary' | 'full') {
  const system = {
    os: platform(),
    os_version: release(),
    architecture: arch(),
    app_version: version,
    provider: session.providerId,
    model: session.modelId,
    enabled_extensions: session.extensions.map(extensionName),
  }
  if (level === 'summary') return { system }
  const { extensions: _, ...config } = configuration.read()
  return { system, session, messages: readHistory(session.id), config }
}
