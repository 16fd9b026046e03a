import { createIntl } from 'react-intl'
import { expect, test } from 'vitest'
import type { AqoStatus, AqoUser } from '../../../bridge/records/aqo'
import type { ExternalQemd } from '../../../bridge/settings'
import { pickHubIdentityLine } from './pickHubIdentityLine'

const intl = createIntl({ locale: 'en', onError: () => {} })
const noSite: ExternalQemd = { enabled: false, url: '', secret: '' }
const site: ExternalQemd = { enabled: true, url: 'site.example:3000/qem/', secret: 's' }

const signedIn = (user: AqoUser, status?: Partial<AqoStatus>): AqoStatus => ({
  loggedIn: true,
  needRelogin: false,
  restricted: false,
  server: '',
  cliAvailable: false,
  user,
  ...status,
})
const ada = { name: 'Ada' }
const phoneNumber = { name: '+86 138 0000 0000', role: 'fde' }

test.each<[string | undefined, hour: number, AqoStatus | null, ExternalQemd?]>([
  [undefined, 9, null],
  [
    'Not signed in — you can still work. Just say what you need.',
    9,
    signedIn({}, { loggedIn: false }),
  ],
  ['Still up. Take your time — I am here.', 4, signedIn({}, { loggedIn: false })],
  ['Ada, what are we getting done today?', 5, signedIn(ada)],
  ['Ada, it is late. I am still here.', 23, signedIn(ada)],
  ['交付合伙人, it is late. I am still here.', 23, signedIn(phoneNumber)],
  [undefined, 9, signedIn({})],
  [
    'Ada — your review is still in progress. Sit tight; you will hear from me first.',
    23,
    signedIn(ada, { restricted: true }),
  ],
  [
    'Ada, what are we getting done today?',
    9,
    signedIn({ ...ada, status: 'rejected' }, { restricted: true }),
  ],
  [
    'Your sign-in expired. Sign in again — nothing here was lost.',
    9,
    signedIn(ada, { needRelogin: true, loggedIn: false }),
  ],
  ['Connected to site.example:3000 — everything here runs on your own workbench.', 9, null, site],
  ['site.example:3000 is still up. So am I.', 0, null, site],
  [
    'The HOX site is configured. One sign-in to go — Account → HOX Account.',
    0,
    signedIn(ada),
    { ...site, secret: '' },
  ],
])('shows "%s"', (line, hour, aqoStatus, externalQemd = noSite) => {
  const now = new Date(2026, 0, 5, hour, 30)
  expect(pickHubIdentityLine(intl, { externalQemd, aqoStatus, now })).toBe(line)
})
