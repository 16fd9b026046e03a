import { createIntl } from 'react-intl'
import { expect, test } from 'vitest'
import { colabMessage } from '../../core/aqo/conversations'
import { quotedTextOf } from './messageFacts'

const intl = createIntl({ locale: 'en', onError: () => {} })
const file = '{"name":"offer.pdf","size":3000,"mime":"application/pdf","path":"/im/3"}'
const loaded = (kind: string, body: string) => colabMessage.parse({ seq: 1, kind, body })

test.each([
  ['a file', file, loaded('file', file), '[Attachment] offer.pdf'],
  ['a file that is not loaded', file, undefined, '[Attachment] offer.pdf'],
  ['a file that the platform names', 'offer.pdf', loaded('file', file), 'offer.pdf'],
  ['a text like the data of a file', file, loaded('text', file), file],
  ['a message quoted without its text', '', loaded('text', 'Hi'), 'Hi'],
])('%s is quoted readably', (_what, ref_body, quoted, expected) => {
  expect(quotedTextOf({ ref_body }, quoted, intl)).toBe(expected)
})
