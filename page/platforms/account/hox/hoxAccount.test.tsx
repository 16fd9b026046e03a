import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { HoxSignInResult } from '../../../../bridge/records/hox'
import type { ExternalQemd } from '../../../../bridge/settings'
import { HoxAccountSection } from './HoxAccountSection'
import { normalizeHoxSiteUrl } from './siteAddress'

test.each([
  ['site.test:8098', 'http://site.test:8098/desk'],
  [' https://site.test/qem/ ', 'https://site.test/desk'],
  ['http://site.test/a/desk/', 'http://site.test/a/desk'],
  ['http://site.test/other', 'http://site.test/other'],
  ['http://site.test/acp', undefined],
  ['http://site.test/?a=1', undefined],
  ['ftp://site.test', undefined],
  ['two words', undefined],
])('the typed address %j leads to the agent at %j', (typed, address) => {
  expect(normalizeHoxSiteUrl(typed)).toBe(address)
})

const site: ExternalQemd = {
  enabled: true,
  url: 'https://site.test/desk',
  secret: 'old',
  workingDir: '/work',
  certFingerprint: 'AA',
}
let stored: ExternalQemd
let answer: HoxSignInResult
let tellChange = () => {}

beforeEach(() => {
  localStorage.clear()
  stored = site
  vi.stubGlobal('hostBridge', {
    getSetting: async () => stored,
    setSetting: async (_key: string, value: ExternalQemd) => {
      stored = value
      tellChange()
    },
    onSettingsChanged: (listener: (change: { key: string }) => void) => {
      tellChange = () => listener({ key: 'externalQemd' })
      return () => {}
    },
    hoxSignIn: async () => answer,
  })
  render(
    <IntlProvider locale="en">
      <MemoryRouter>
        <HoxAccountSection />
      </MemoryRouter>
    </IntlProvider>,
  )
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

const press = async (name: string) => userEvent.click(await screen.findByRole('button', { name }))

async function signIn(password: string) {
  await userEvent.type(await screen.findByLabelText('Account'), 'mei')
  await userEvent.type(screen.getByLabelText('Password'), password)
  await press('Connect')
}

test('a wrong password shows an error and changes nothing; the right one connects', async () => {
  answer = { ok: false, code: 'unauthorized', error: 'No' }
  await signIn('wrong')
  await screen.findByText('Incorrect account or password')
  expect(stored).toBe(site)

  const qemBase = 'https://site.test/qem'
  answer = { ok: true, code: 'ok', qemBase, secret: 'new', user: { id: 'mei' } }
  await press('Connect')
  await screen.findByText('Connected as mei')
  expect(stored).toEqual({ ...site, url: qemBase, secret: 'new' })
  expect(screen.getByLabelText('Password')).toHaveProperty('value', '')
})

test("after a log-out the form shows the site's address, not that of its agent", async () => {
  const qemBase = 'https://agent.test:3284'
  answer = { ok: true, code: 'ok', hoxBase: 'https://site.test', qemBase, secret: 'new' }
  await signIn('right')
  await waitFor(() => expect(stored.url).toBe(qemBase))
  await press('Log out')
  await screen.findByText(/^Logged out of HOX/)
  const address = screen.getByLabelText('Site URL')
  expect(address).toHaveProperty('value', 'https://site.test')

  // The token form saves the agent's address, and drops what another site doesn't know.
  await userEvent.click(screen.getByRole('tab', { name: 'Access token' }))
  expect(screen.getByLabelText(/fingerprint/i)).toHaveProperty('value', 'AA')
  const token = screen.getByLabelText('Access token', { selector: 'input' })
  await userEvent.type(token, 'token')
  await press('Save and enable')
  await waitFor(() => expect(stored).toMatchObject({ url: qemBase, secret: 'token' }))
  expect(token).toHaveProperty('value', 'token')
  await userEvent.type(address, '.example')
  expect(token).toHaveProperty('value', '')
  expect(screen.getByLabelText(/fingerprint/i)).toHaveProperty('value', '')
  expect(screen.getByLabelText('Remote working directory')).toHaveProperty('value', '')
})

test('switching back keeps what another window has changed', async () => {
  await screen.findByText(/^Current: external backend/)
  stored = { ...site, secret: '' }
  await press('Switch back to local backend')
  await waitFor(() => expect(stored).toEqual({ ...site, enabled: false, secret: '' }))
})

test('a log-out removes the token and keeps the address', async () => {
  await press('Log out')
  await screen.findByText(/^Logged out of HOX/)
  expect(stored).toEqual({ ...site, enabled: false, secret: '' })
  expect(screen.getByLabelText('Site URL')).toHaveProperty('value', site.url)
})
