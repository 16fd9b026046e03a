/*
 * Declares the texts of the market, each with an id and an English default. Components and
 * `connectMarket` hand an entry to `formatMessage`, which looks up the id among the loaded
 * translations and falls back to `defaultMessage` when there is none. Nothing is formatted here,
 * so the entries serve React components as well as plain functions that are given an `IntlShape`,
 * such as `askMarket`. Some entries travel on as descriptors before they are formatted:
 * `findTokenFault` returns one, and the step chips and progress rows take theirs as `label`.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Texts without placeholders share one `defineMessages` call; each text with placeholders has its
 * own `defineMessage`, whose type argument names the values it expects. `skillsFound` takes
 * `count`, and 3 gives `3 skills`. A placeholder has to be changed in the type, the text and the
 * callers together. Translations are found by id, so a changed id loses them until they are
 * renamed too. `tokenFormatHint` repeats in words the 20 to 96 characters that `findTokenFault`
 * checks, so the two have to agree. `connectMarket.test.ts` quotes parts of `invalidToken`,
 * `sessionVerifyFailed` and `skillsFound`.
 */
export const aqoMarketMessages = {
  ...defineMessages({
    accountSectionDesc: {
      id: 'aqoMarket.accountSectionDesc',
      defaultMessage:
        'Log in with your AQO account (sidebar → Account). The token is stored in the system credential store and never leaves this machine.',
    },
    accountSectionTitle: { id: 'aqoMarket.accountSectionTitle', defaultMessage: 'Account login' },
    advancedTokenSummary: {
      id: 'aqoMarket.advancedTokenSummary',
      defaultMessage: 'Advanced: paste an API token',
    },
    alreadyInstalled: {
      id: 'aqoMarket.alreadyInstalled',
      defaultMessage:
        'The aqo-mcp adapter is already installed on this machine — the button below only refreshes the stored token and server URL.',
    },
    back: { id: 'aqoMarket.back', defaultMessage: 'Back' },
    connectWithSession: {
      id: 'aqoMarket.connectWithSession',
      defaultMessage: 'Connect with this account',
    },
    done: { id: 'aqoMarket.done', defaultMessage: 'Done' },
    emptyCatalog: {
      id: 'aqoMarket.emptyCatalog',
      defaultMessage:
        'No skills are visible for your role yet. Contact the platform admin if you expect some.',
    },
    example: { id: 'aqoMarket.example', defaultMessage: 'Example' },
    fetchCatalog: { id: 'aqoMarket.fetchCatalog', defaultMessage: 'Verify & browse skills' },
    fetchFailed: {
      id: 'aqoMarket.fetchFailed',
      defaultMessage: 'Could not load the skill catalog',
    },
    generateToken: { id: 'aqoMarket.generateToken', defaultMessage: 'Open AQO Token page' },
    goLogin: { id: 'aqoMarket.goLogin', defaultMessage: 'Go to login' },
    hoxInstalling: { id: 'aqoMarket.hoxInstalling', defaultMessage: 'Installing…' },
    hoxV3Desc: {
      id: 'aqoMarket.hoxV3Desc',
      defaultMessage:
        'HOX v3 (kestro-hox) field workbench: ctx_connect, ask / resolve / query / explain, dictionaries and metrics, audit. Installed on demand; no AQO token needed — credentials are given in-session via ctx_connect and kept in memory only.',
    },
    hoxV3Install: { id: 'aqoMarket.hoxV3Install', defaultMessage: 'Install hox-mcp' },
    hoxV3Installed: {
      id: 'aqoMarket.hoxV3Installed',
      defaultMessage:
        'hox-mcp installed — start a NEW chat session, then ask qem to ctx_connect with the HOX v3 address.',
    },
    hoxV3Pending: {
      id: 'aqoMarket.hoxV3Pending',
      defaultMessage: 'Not published yet — ships with HOX v3.0.1.',
    },
    hoxV3Title: { id: 'aqoMarket.hoxV3Title', defaultMessage: 'HOX v3 toolkit (hox-mcp)' },
    hoxV3Update: { id: 'aqoMarket.hoxV3Update', defaultMessage: 'Update hox-mcp' },
    inputFormat: { id: 'aqoMarket.inputFormat', defaultMessage: 'Input format' },
    install: { id: 'aqoMarket.install', defaultMessage: 'Install aqo-mcp & connect' },
    installFailed: { id: 'aqoMarket.installFailed', defaultMessage: 'Installation failed' },
    installedTitle: { id: 'aqoMarket.installedTitle', defaultMessage: 'Connected to AQO' },
    installing: { id: 'aqoMarket.installing', defaultMessage: 'Installing…' },
    invalidToken: {
      id: 'aqoMarket.invalidToken',
      defaultMessage: 'The token was rejected (invalid, revoked, or expired). Generate a new one.',
    },
    openExtensions: { id: 'aqoMarket.openExtensions', defaultMessage: 'Open extension settings' },
    progList: { id: 'aqoMarket.progList', defaultMessage: 'Fetching skill catalog (skill_list)' },
    progWhoami: {
      id: 'aqoMarket.progWhoami',
      defaultMessage: 'Verifying token & identity (whoami)',
    },
    refresh: { id: 'aqoMarket.refresh', defaultMessage: 'Refresh' },
    refreshing: { id: 'aqoMarket.refreshing', defaultMessage: 'Verifying…' },
    serverUrlLabel: { id: 'aqoMarket.serverUrlLabel', defaultMessage: 'AQO server URL' },
    sessionVerifyFailed: {
      id: 'aqoMarket.sessionVerifyFailed',
      defaultMessage:
        'Could not verify the stored session — open Account in the sidebar to log in again.',
    },
    stepCatalog: { id: 'aqoMarket.stepCatalog', defaultMessage: 'Catalog' },
    stepConnect: { id: 'aqoMarket.stepConnect', defaultMessage: 'Connect' },
    stepFinish: { id: 'aqoMarket.stepFinish', defaultMessage: 'Finish' },
    subtitle: {
      id: 'aqoMarket.subtitle',
      defaultMessage:
        'Server-hosted skills from Kestro AQO — the catalog below is filtered to what your role can see. Skills run on the server; only results land on your machine.',
    },
    title: { id: 'aqoMarket.title', defaultMessage: 'Install from AQO Skill Market' },
    tokenFormatHint: {
      id: 'aqoMarket.tokenFormatHint',
      defaultMessage:
        'A token is aqo_ followed by 20-96 lower-case hex characters. Copy the full plaintext shown once when it is generated; the masked form in the token list does not work.',
    },
    tokenHint: {
      id: 'aqoMarket.tokenHint',
      defaultMessage:
        'Paste the token (aqo_…) from the AQO page 「My → API Token」. Open the link below to generate one.',
    },
    tokenLabel: { id: 'aqoMarket.tokenLabel', defaultMessage: 'API Token' },
    updateToken: { id: 'aqoMarket.updateToken', defaultMessage: 'Update stored token' },
  }),
  connectingTo: defineMessage<{ url: MessageValue }>({
    id: 'aqoMarket.connectingTo',
    defaultMessage: 'Connecting to {url} …',
  }),
  identity: defineMessage<{ name: MessageValue; role: MessageValue }>({
    id: 'aqoMarket.identity',
    defaultMessage: 'Connected as: {name} · {role}',
  }),
  installedBody: defineMessage<{ name: MessageValue; count: MessageValue }>({
    id: 'aqoMarket.installedBody',
    defaultMessage:
      'The {name} extension is installed with your token ({count} skills visible). Start a NEW chat session, then ask qem to use skill_list / skill_run via aqo-mcp.',
  }),
  loggedInAs: defineMessage<{ name: MessageValue; server: MessageValue }>({
    id: 'aqoMarket.loggedInAs',
    defaultMessage: 'Signed in as {name} · {server}',
  }),
  skillsFound: defineMessage<{ count: MessageValue }>({
    id: 'aqoMarket.skillsFound',
    defaultMessage: '{count} skills',
  }),
  tokenScope: defineMessage<{ scope: MessageValue }>({
    id: 'aqoMarket.tokenScope',
    defaultMessage: 'Token scope: {scope}',
  }),
}
