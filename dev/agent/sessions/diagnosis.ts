import { arch, platform, release } from 'node:os'
import { extensionName } from '../extensions/entries'
import { configuration } from '../state/configuration'
import { version } from '../version'
import { type HistoryEvent, readHistory, textOf } from './history'
import type { SessionRecord } from './sessions'

/** Contents of a diagnostic report. Secrets are stored elsewhere and never get in. */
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
  const messages = readHistory(session.id)
  return { system, session, messages, config, logs: { llm: [modelLog(messages)] } }
}

/** Model requests and replies in the log format of the real agent: one JSON record per line. */
function modelLog(messages: HistoryEvent[]) {
  const records = messages.flatMap((event) => {
    const text = textOf(event)
    if (text === undefined || !('update' in event)) return []
    const isInput = event.update.sessionUpdate === 'user_message_chunk'
    return JSON.stringify(isInput ? { input: text } : { output: text })
  })
  return { path: 'llm_request.0.jsonl', truncated: false, content: records.join('\n') }
}
