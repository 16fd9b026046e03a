/*
 * Turns the raw data of a download into text for the user: events into progress, and failure
 * reasons into translated messages.
 */
import type { IntlShape } from 'react-intl'
import { tyvAddresses } from './addresses'
import { localInferenceMessages as messages } from './messages'
import type { PullEvent } from './pullTyvModel'

/**
 * With 50 of 200 bytes this gives "25%". A missing or zero number gives the status text instead,
 * which also avoids dividing by zero.
 */
export const describeProgress = ({ status = '', total, completed }: PullEvent): string =>
  total && completed ? `${Math.round((completed / total) * 100)}%` : status

/**
 * Matched by wording, since browsers phrase a failed fetch differently.
 */
const unreachable =
  /failed to fetch|network ?error|load failed|fetch failed|connection refused|econnrefused/i

/** Explains a failed download, with what the user can do about it. */
export function describePullError({ formatMessage }: IntlShape, reason: string): string {
  if (unreachable.test(reason)) {
    return formatMessage(messages.tyvPullFailedNetwork, { url: tyvAddresses().service })
  }
  // "404 Not Found" gives "404"; without a match the empty array leaves `status` undefined.
  const [status] = /^\d{3}\b/.exec(reason) ?? []
  if (status) return formatMessage(messages.tyvPullFailedHttp, { status })
  return formatMessage(messages.tyvPullFailed, { reason: reason || 'unknown error' })
}
