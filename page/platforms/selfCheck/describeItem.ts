/*
 * Turns one result of the self-check into text for the user. `describeItem` switches on the status
 * first; for `skipped` and `warn` it then looks the code up in a table, with a fallback message
 * for codes that have no entry. `shortDetail` gives the technical reason beside it, for errors
 * alone.
 */
import type { IntlShape, MessageDescriptor } from 'react-intl'
import { selfCheckMessages as messages } from './messages'
import type { SelfCheckItem } from './report'

/**
 * A new id in the report's enum fails to compile until it has a label here.
 */
export const itemLabels = {
  model: messages.itemModel,
  login: messages.itemLogin,
  'hox-login': messages.itemHoxLogin,
  'aqo-mcp': messages.itemAqoMcp,
  'hox-mcp': messages.itemHoxMcp,
} satisfies Record<SelfCheckItem['id'], unknown>

const skipped: Record<string, MessageDescriptor> = {
  wrong_mode: messages.wrongMode,
  not_installed: messages.notInstalled,
  switched_off: messages.switchedOff,
  hox_not_configured: messages.hoxNotSignedIn,
}

const warnings: Record<string, MessageDescriptor> = {
  no_provider: messages.modelMissing,
  expired: messages.expired,
  hox_expired: messages.hoxExpired,
}

/** Result of a check, worded for the user. */
export function describeItem(item: SelfCheckItem, { formatMessage }: IntlShape): string {
  const { id, status, code = 'unknown', detail, tools } = item
  const toolsReady = () => formatMessage(messages.toolsReady, { count: tools ?? 0 })
  const say = (message: MessageDescriptor) => formatMessage(message)
  switch (status) {
    case 'ok':
      if (id === 'aqo-mcp' || id === 'hox-mcp') return toolsReady()
      return detail || formatMessage(messages.ok)
    case 'fixed': {
      const fixed = formatMessage(messages.fixed)
      // Compares with undefined, so a repair that reports 0 tools still shows its count.
      return tools === undefined ? fixed : `${fixed} · ${toolsReady()}`
    }
    case 'skipped':
      // `not_logged_in` has no entry in the table and gets its text from this fallback.
      return say(skipped[code] ?? messages.notLoggedIn)
    case 'warn':
      return say(warnings[code] ?? messages.network)
    case 'error':
      if (code === 'network') return formatMessage(messages.network)
      return code === 'hox_unreachable'
        ? formatMessage(messages.hoxUnreachable, { detail: detail || '—' })
        : formatMessage(messages.failed, { code })
  }
}

/** First line of an error's detail, cut to 160 characters. */
export function shortDetail({ status, detail = '' }: SelfCheckItem): string {
  const line = detail.split('\n').find((line) => line.trim()) ?? ''
  if (status !== 'error') return ''
  // A line of 160 characters stays whole; one of 161 becomes 157 plus the ellipsis, 158 in all.
  return line.length > 160 ? `${line.slice(0, 157)}…` : line
}
