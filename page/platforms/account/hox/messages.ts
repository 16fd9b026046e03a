import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const hoxAccountMessages = {
  ...defineMessages({
    account: { id: 'hoxAccount.account', defaultMessage: 'Account' },
    connect: { id: 'hoxAccount.connect', defaultMessage: 'Connect' },
    connecting: { id: 'hoxAccount.connecting', defaultMessage: 'Connecting…' },
    currentLocal: { id: 'hoxAccount.currentLocal', defaultMessage: 'Current: local backend' },
    description: {
      id: 'hoxAccount.description',
      defaultMessage:
        'Sign in with the account and password you use on the HOX site. Chats then run on that deployment and use your own permissions — the data and tools you can reach are exactly what this account is allowed to see.',
    },
    disable: { id: 'hoxAccount.disable', defaultMessage: 'Switch back to local backend' },
    discover: { id: 'hoxAccount.discover', defaultMessage: 'Scan local network' },
    discoverEmpty: {
      id: 'hoxAccount.discoverEmpty',
      defaultMessage:
        "No HOX site was found on this subnet. Check that this computer is on the same LAN as the server and that port 8098 is reachable (the offline package's default; older builds use 18080 or 3284), or type the address by hand, e.g. http://192.168.1.20:8098.",
    },
    discovering: { id: 'hoxAccount.discovering', defaultMessage: 'Scanning…' },
    errCredentials: {
      id: 'hoxAccount.errCredentials',
      defaultMessage: 'Account and password are required',
    },
    errFingerprintHttps: {
      id: 'hoxAccount.errFingerprintHttps',
      defaultMessage: 'Certificate fingerprint requires an https URL',
    },
    errInvalidUrl: {
      id: 'hoxAccount.errInvalidUrl',
      defaultMessage: 'Invalid URL: expected http(s)://host:port (site root — no /qem or /desk)',
    },
    errRequired: { id: 'hoxAccount.errRequired', defaultMessage: 'Site URL is required' },
    errUnauthorized: {
      id: 'hoxAccount.errUnauthorized',
      defaultMessage: 'Incorrect account or password',
    },
    errUnsupported: {
      id: 'hoxAccount.errUnsupported',
      defaultMessage:
        'This HOX version does not expose desktop sign-in (missing /context/v1/auth/desktop). Use the secret key instead, or ask the deployer to upgrade HOX.',
    },
    fingerprint: {
      id: 'hoxAccount.fingerprint',
      defaultMessage: 'Certificate fingerprint (optional)',
    },
    fingerprintHelp: {
      id: 'hoxAccount.fingerprintHelp',
      defaultMessage: 'HTTPS only. If omitted, the certificate is trusted on first use (TOFU).',
    },
    loggingOut: { id: 'hoxAccount.loggingOut', defaultMessage: 'Logging out…' },
    logout: { id: 'hoxAccount.logout', defaultMessage: 'Log out' },
    logoutDone: {
      id: 'hoxAccount.logoutDone',
      defaultMessage:
        'Logged out of HOX: the saved credential on this machine is cleared and chats run on the local backend again. Restart Qem to apply.',
    },
    logoutHint: {
      id: 'hoxAccount.logoutHint',
      defaultMessage:
        'A HOX credential from your last sign-in is still saved on this machine. Log out to remove it.',
    },
    modeAccount: { id: 'hoxAccount.modeAccount', defaultMessage: 'Account & password' },
    modeSecret: { id: 'hoxAccount.modeSecret', defaultMessage: 'Access token' },
    password: { id: 'hoxAccount.password', defaultMessage: 'Password' },
    restartNote: {
      id: 'hoxAccount.restartNote',
      defaultMessage: 'Changes apply to new chat windows. Restart Qem to update existing windows.',
    },
    save: { id: 'hoxAccount.save', defaultMessage: 'Save and enable' },
    saved: { id: 'hoxAccount.saved', defaultMessage: 'Saved. Restart Qem to apply.' },
    saving: { id: 'hoxAccount.saving', defaultMessage: 'Saving…' },
    secret: { id: 'hoxAccount.secret', defaultMessage: 'Access token' },
    secretHelp: {
      id: 'hoxAccount.secretHelp',
      defaultMessage:
        'Paste a personal access token issued by your HOX site (Settings → MCP access). It is the very same token the web UI issues: same account, same permissions, and the audit trail points at you. In this mode the site URL must end with /desk.',
    },
    siteUrl: { id: 'hoxAccount.siteUrl', defaultMessage: 'Site URL' },
    siteUrlHelp: {
      id: 'hoxAccount.siteUrlHelp',
      defaultMessage:
        'The site address of your HOX deployment, e.g. http://192.168.1.20:8098. The offline package uses port 8098 by default; host:port also works. Enter the site root without /qem or /desk: the desktop enters the /desk bridge of the deployment by itself.',
    },
    title: { id: 'hoxAccount.title', defaultMessage: 'HOX Account (External Backend)' },
    workdir: { id: 'hoxAccount.workdir', defaultMessage: 'Remote working directory' },
    workdirHelp: {
      id: 'hoxAccount.workdirHelp',
      defaultMessage:
        'The directory on the HOX machine where chats work, e.g. /workspace or D:\\workspace. Left empty, it is /workspace.',
    },
  }),
  connectedAs: defineMessage<{ name: MessageValue }>({
    id: 'hoxAccount.connectedAs',
    defaultMessage: 'Connected as {name}',
  }),
  currentEnabled: defineMessage<{ url: MessageValue }>({
    id: 'hoxAccount.currentEnabled',
    defaultMessage: 'Current: external backend {url}',
  }),
  discoverFound: defineMessage<{ count: MessageValue }>({
    id: 'hoxAccount.discoverFound',
    defaultMessage: 'Found {count} candidate address(es) — click to fill',
  }),
  errUnreachable: defineMessage<{ detail: MessageValue }>({
    id: 'hoxAccount.errUnreachable',
    defaultMessage: 'Cannot reach this HOX site: {detail}',
  }),
}
