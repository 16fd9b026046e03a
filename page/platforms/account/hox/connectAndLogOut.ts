/*
 * Carries out the connection form's actions and words their results. Both ways to connect first
 * check the address with `readSite`, then store the site through `enableSite`; only the password
 * way asks the site for a token in between. Switching back and logging out just change the stored
 * settings. Expected refusals are returned as an `Outcome`, whereas failures of the host or of
 * storing are thrown to the caller.
 */
import type { IntlShape } from 'react-intl'
import type { HoxSignInResult } from '../../../../bridge/records/hox'
import type { ExternalQemd } from '../../../../bridge/settings'
import { changeExternalQemd } from '../../../core/session/platformMode'
import { findAgent, rememberSite } from './knownSite'
import { hoxAccountMessages as messages } from './messages'
import { readSite } from './siteAddress'

/**
 * The stored settings, all present as text, plus the account and password, which `enableSite`
 * doesn't store.
 */
export interface ConnectionFields extends Required<Omit<ExternalQemd, 'enabled'>> {
  account: string
  password: string
}

/** Result of an attempt, worded for the user. When it was refused, nothing has changed. */
export interface Outcome {
  kind: 'ok' | 'info' | 'refused'
  text: string
}

const refuse = (text: string): Outcome => ({ kind: 'refused', text })

/**
 * Picks the stored fields one by one. A blank folder becomes `/workspace`, and a blank fingerprint
 * is left undefined.
 */
const enableSite = (site: Pick<ExternalQemd, 'url' | 'secret'>, fields: ConnectionFields) =>
  changeExternalQemd({
    ...site,
    enabled: true,
    workingDir: fields.workingDir.trim() || '/workspace',
    certFingerprint: fields.certFingerprint.trim() || undefined,
  })

/**
 * Any other code, or none, is reported as unreachable, with the site's error or a dash as detail.
 */
function describeRefusal(answer: HoxSignInResult, { formatMessage }: IntlShape): string {
  const { code, error } = answer
  if (code === 'unsupported') return formatMessage(messages.errUnsupported)
  if (code === 'unauthorized') return formatMessage(messages.errUnauthorized)
  if (code === 'invalid') return formatMessage(messages.errInvalidUrl)
  return formatMessage(messages.errUnreachable, { detail: error || '—' })
}

/** Signs in to a site, which returns the token that new windows need for its agent. */
export async function connectByPassword(
  fields: ConnectionFields,
  intl: IntlShape,
): Promise<Outcome> {
  const { formatMessage } = intl
  const { url, account, password, certFingerprint } = fields
  const site = readSite(url, certFingerprint)
  if ('fault' in site) return refuse(formatMessage(site.fault))
  if (!account.trim() || !password) return refuse(formatMessage(messages.errCredentials))

  const answer = await hostBridge.hoxSignIn({ base: url.trim(), account, password })
  const { ok, qemBase, hoxBase, secret = '', workdir, user } = answer
  // Without the agent's address there is nothing to connect to, even if the sign-in went well.
  if (!ok || !qemBase) return refuse(describeRefusal(answer, intl))
  if (hoxBase) rememberSite(hoxBase, qemBase)
  // The folder named by the site beats the typed one: ` /srv ` gives `/srv`, while a blank answer
  // leaves the typed folder.
  const workingDir = workdir?.trim() || fields.workingDir
  await enableSite({ url: qemBase, secret }, { ...fields, workingDir })
  const name = user?.name || user?.id
  return {
    kind: 'ok',
    text: name ? formatMessage(messages.connectedAs, { name }) : formatMessage(messages.saved),
  }
}

/**
 * Doesn't sign in, so `ok` means that the token was stored, not that the site has accepted it.
 */
export async function connectByToken(
  fields: ConnectionFields,
  { formatMessage }: IntlShape,
): Promise<Outcome> {
  const site = readSite(fields.url, fields.certFingerprint)
  if ('fault' in site) return refuse(formatMessage(site.fault))
  // Prefers the agent address known for this site to the typed one.
  const url = findAgent(fields.url.trim()) ?? site.address
  await enableSite({ url, secret: fields.secret.trim() }, fields)
  return { kind: 'ok', text: formatMessage(messages.saved) }
}

/** Connects new windows to the local agent again, but keeps the site's address and token. */
export async function switchBack({ formatMessage }: IntlShape): Promise<Outcome> {
  await changeExternalQemd({ enabled: false })
  return { kind: 'ok', text: formatMessage(messages.saved) }
}

/**
 * Unlike `switchBack`, empties the token too, so connecting again takes a new token or a password.
 */
export async function logOut({ formatMessage }: IntlShape): Promise<Outcome> {
  await changeExternalQemd({ enabled: false, secret: '' })
  return { kind: 'info', text: formatMessage(messages.logoutDone) }
}
