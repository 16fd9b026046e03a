/*
 * Checks the helpers behind the AQO account page and one rendered form. Most tests are tables of
 * input and expected output for pure functions: error texts, QR code kinds, server origins and
 * number formats. The SMS test renders the form with a stubbed `hostBridge`, since the host is
 * reached through that global, and drives its countdown with fake timers. One fixture of ecosystem
 * data serves both the choice of figures and the lines of text, so a change to it shifts both
 * expectations.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { createIntl, IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import * as buildSettings from '../../../../bridge/buildSettings'
import type { AqoEcosystem } from '../../../../bridge/records/aqo'
import { toOrigin } from './aqoLinks'
import { describeEcosystem } from './cards/describeEcosystem'
import { compact } from './cards/numbers'
import { pickFigures } from './cards/pickFigures'
import { aqoErrorText } from './signIn/aqoErrorText'
import { SmsSignIn } from './signIn/SmsSignIn'
import { isPicture } from './signIn/WxCode'

/**
 * No translations are passed in, so `formatMessage` falls back on a descriptor's `defaultMessage`.
 * The tables below therefore compare with the English texts in the messages file.
 */
const intl = createIntl({ locale: 'en', onError: () => {} })
// Each of these undoes something that would leak into the next test: the mounted form, the fake
// clock and the stubbed `hostBridge`.
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

// The first `::` ends the failure's code. The first row shows that a later `::` belongs to the
// server's own text, and the third that the detail of a network failure is not shown.
test.each([
  ['rate_limited::Wait a minute::or two', 'Wait a minute::or two'],
  ['rate_limited', 'Too many requests — please try again later'],
  ['network::timeout after 12s', 'Could not reach the AQO server. Check the URL and your network.'],
  ['Something else', 'Login failed'],
])('the failure %j is shown as %j', (failure, text) => {
  expect(aqoErrorText(new Error(failure), intl)).toBe(text)
})

test('a code is only sent to valid numbers, and the next one a minute later', async () => {
  // `shouldAdvanceTime` lets the fake clock follow real time. Without it the small delays inside
  // `userEvent` would wait for a timer that nobody advances.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const send = vi.fn(async () => ({ dev: false, msg: '' }))
  vi.stubGlobal('hostBridge', { sendAqoSmsCode: send })
  const onError = vi.fn()
  render(
    <IntlProvider locale="en">
      <SmsSignIn server="https://aqo.test" onError={onError} />
    </IntlProvider>,
  )
  const phone = screen.getByLabelText('Phone number')
  await userEvent.type(phone, '12800000001')
  await userEvent.click(screen.getByRole('button', { name: 'Send code' }))
  expect(onError).toHaveBeenLastCalledWith('Enter a valid mainland China mobile number')
  expect(send).not.toHaveBeenCalled()

  await userEvent.clear(phone)
  // The leading space is deliberate: the host must receive the number without it.
  await userEvent.type(phone, ' 13800000001')
  await userEvent.click(screen.getByRole('button', { name: 'Send code' }))
  expect(send).toHaveBeenCalledWith({ server: 'https://aqo.test', phone: '13800000001' })
  expect(screen.getByRole('button', { name: 'Resend in 60s' })).toHaveProperty('disabled', true)
  // Sixty steps of one second rather than one jump, so that React applies the update of one tick
  // before the next begins.
  for (let second = 1; second <= 60; second++) await act(() => vi.advanceTimersByTimeAsync(1000))
  expect(screen.getByRole('button', { name: 'Send code' })).toHaveProperty('disabled', false)
})

// An address without an image extension can still be a picture, as the `showqrcode` row shows,
// whereas other addresses are contents to be encoded as a QR code.
test.each([
  ['data:image/png;base64,AA', true],
  ['https://wx.test/show.png?ticket=1', true],
  ['https://wx.test/cgi/showqrcode?ticket=1', true],
  ['https://wx.test/q/02abc', false],
  ['wxp://f2f0', false],
])('the QR code %j is a picture: %s', (qr, expected) => {
  expect(isPicture(qr)).toBe(expected)
})

test.each([
  ['localhost:8443', 'https://localhost:8443'],
  [' http://aqo.example/x ', 'http://aqo.example'],
  ['aqo.example', 'https://aqo.example'],
  ['', buildSettings.platformUrl],
])('the pages of the server %j begin at %s', (server, origin) => {
  expect(toOrigin(server)).toBe(origin)
})

const figure = (raw: number | null, lab: string) => {
  return { raw, lab, disp: '', unit: '', win: '', sub: '' }
}
/**
 * Six figures above zero (a to f), one zero and one null: signed-out users get 4 of the six,
 * signed-in users all 6, as their limit is 8. The nulls in `mix` differ on purpose: a missing
 * `delivery` prints a dash, a missing `newUsers` drops its part.
 */
const data: AqoEcosystem = {
  ok: true,
  cut: '',
  winLabel: '',
  uptimeHours: 1731,
  kpis: [...'abcdef'].map((lab) => figure(2, lab)).concat(figure(0, 'g'), figure(null, 'h')),
  reach: [{ lab: 'Cities', v: null, unit: '', sub: '' }],
  tokens: { val: 2, unit: 'B', qem: 1, hox: 1, pctQem: 50, pctHox: null, req: null },
  mix: { channel: 1200, delivery: null, platform: 3, newUsers: null },
}

test('signed-in users see more figures of the ecosystem', () => {
  expect(pickFigures(data, false).figures).toHaveLength(4)
  expect(pickFigures(data, true).figures).toHaveLength(6)
  expect(describeEcosystem(data, true, ({ en }) => en)).toEqual([
    'No records yet: g · h',
    'Channel partners 1,200 · Delivery partners — · Platform 3',
    'Tokens 2 B (QEM 50% · HOX —%)',
    'Cities —',
    'Window: since launch · running 1,731h',
  ])
})

// 123,456,789 / 1e8 is cut to two decimals, 12,345 / 1e4 to one. 9,999 lies just below the first
// unit and is merely grouped.
test.each([
  [123_456_789, '1.23 亿'],
  [12_345, '1.2 万'],
  [9999, '9,999'],
  [Number.NaN, '0'],
])('%d tokens read %j', (count, text) => {
  expect(compact(count)).toBe(text)
})
