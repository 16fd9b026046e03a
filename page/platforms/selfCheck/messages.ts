/*
 * Holds the ids and English default texts of the self-check as react-intl descriptors. Nothing is
 * formatted here: callers pass a descriptor to `formatMessage`, which looks up the translation by
 * id and falls back to the default text. `describeItem` picks the texts for single results by
 * status and code, and `useSelfCheck` takes the title and the toast about repairs. Texts without
 * values are defined together, while each text with a placeholder is defined on its own, so that
 * its type can name the value it needs.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Each id is `selfCheck.` plus the key, so a renamed key needs a new id here and in the
 * translations to keep that rule. The name in braces must equal the key of the value passed in:
 * `failed` with code `exited` reads “Could not start (exited)”. `{count}` is a plain placeholder
 * without plural forms, so one tool gives “1 tools ready”. The test of the card finds its button,
 * summary and results by these English texts, so new wording has to be changed there too.
 */
export const selfCheckMessages = {
  ...defineMessages({
    allGood: { id: 'selfCheck.allGood', defaultMessage: 'Everything checks out' },
    description: {
      id: 'selfCheck.description',
      defaultMessage:
        'Checks the model connection, your AQO sign-in and that both toolkits actually start. Anything that can be repaired automatically is repaired in place.',
    },
    expired: {
      id: 'selfCheck.expired',
      defaultMessage: 'Your AQO session is no longer valid — please sign in again.',
    },
    fixed: { id: 'selfCheck.fixed', defaultMessage: 'Repaired automatically' },
    hoxExpired: {
      id: 'selfCheck.hoxExpired',
      defaultMessage:
        'The HOX sign-in is no longer valid — sign in again under Account → HOX Account.',
    },
    hoxNotSignedIn: {
      id: 'selfCheck.hoxNotSignedIn',
      defaultMessage: 'Signed out of HOX — sign in under Account → HOX Account to use HOX mode.',
    },
    itemAqoMcp: { id: 'selfCheck.itemAqoMcp', defaultMessage: 'AQO toolkit (aqo-mcp)' },
    itemHoxLogin: { id: 'selfCheck.itemHoxLogin', defaultMessage: 'HOX sign-in' },
    itemHoxMcp: { id: 'selfCheck.itemHoxMcp', defaultMessage: 'HOX v3 toolkit (hox-mcp)' },
    itemLogin: { id: 'selfCheck.itemLogin', defaultMessage: 'AQO sign-in' },
    itemModel: { id: 'selfCheck.itemModel', defaultMessage: 'Model provider' },
    modelMissing: {
      id: 'selfCheck.modelMissing',
      defaultMessage: 'No model provider yet — connect one in Settings → Models.',
    },
    needAction: { id: 'selfCheck.needAction', defaultMessage: 'Needs your attention' },
    network: {
      id: 'selfCheck.network',
      defaultMessage: 'Cannot reach the AQO server from this machine.',
    },
    notInstalled: {
      id: 'selfCheck.notInstalled',
      defaultMessage: 'Not installed — install it on demand under Tools → Skills.',
    },
    notLoggedIn: {
      id: 'selfCheck.notLoggedIn',
      defaultMessage: 'Signed out of AQO — sign in on the Account page to get the toolkits.',
    },
    ok: { id: 'selfCheck.ok', defaultMessage: 'Ready' },
    rerun: { id: 'selfCheck.rerun', defaultMessage: 'Check again' },
    run: { id: 'selfCheck.run', defaultMessage: 'Run check' },
    running: { id: 'selfCheck.running', defaultMessage: 'Checking…' },
    switchedOff: { id: 'selfCheck.switchedOff', defaultMessage: 'Switched off under Extensions' },
    title: { id: 'selfCheck.title', defaultMessage: 'Environment self-check' },
    wrongMode: { id: 'selfCheck.wrongMode', defaultMessage: 'Not used in the current mode' },
  }),
  failed: defineMessage<{ code: MessageValue }>({
    id: 'selfCheck.failed',
    defaultMessage: 'Could not start ({code})',
  }),
  fixedToast: defineMessage<{ count: MessageValue }>({
    id: 'selfCheck.fixedToast',
    defaultMessage:
      'Auto-repaired {count} environment issue(s) — start a new chat to use the tools',
  }),
  hoxUnreachable: defineMessage<{ detail: MessageValue }>({
    id: 'selfCheck.hoxUnreachable',
    defaultMessage: 'Cannot reach the HOX site ({detail}).',
  }),
  lastRun: defineMessage<{ time: MessageValue }>({
    id: 'selfCheck.lastRun',
    defaultMessage: 'Last run: {time}',
  }),
  summarySkipped: defineMessage<{ count: MessageValue }>({
    id: 'selfCheck.summarySkipped',
    defaultMessage: 'Everything the current mode needs is fine — {count} item(s) skipped',
  }),
  toolsReady: defineMessage<{ count: MessageValue }>({
    id: 'selfCheck.toolsReady',
    defaultMessage: '{count} tools ready',
  }),
}
