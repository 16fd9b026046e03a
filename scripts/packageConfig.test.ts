import { expect, test } from 'vitest'
import { macIdentity } from './packageConfig.mjs'

const none = '     0 valid identities found\n'
const one = '  1) 4A "Developer ID Application: Qem (9X)"\n     1 valid identities found\n'
const ten = one.replace('1 valid', '10 valid')

test.each([
  ['without a certificate has a nameless signature', {}, none, '-'],
  ['is signed by the certificate in the keychain', {}, one, undefined],
  ['is signed by one of ten certificates', {}, ten, undefined],
  ['is signed by the certificate of a file', { CSC_LINK: 'certificate.p12' }, none, undefined],
])('a macOS application %s', (_case, env, identities, identity) => {
  expect(macIdentity(env, identities)).toBe(identity)
})
