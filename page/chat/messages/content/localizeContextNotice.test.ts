import { createIntl } from 'react-intl'
import { expect, test } from 'vitest'
import { localizeCompactionNotice, localizeContextNotice } from './localizeContextNotice'

const intl = createIntl({ locale: 'en' })

test.each([
  ['Exceeded auto-compact threshold of 80% (context 160k)', /^Context reached .* \(80%\)/],
  ['THE AGENT IS COMPACTING THE CONVERSATION...', /^qem is compacting the conversation…$/],
  ['The model returned an empty response', /Resend your message to continue\.$/],
  [' ', /^ $/],
])('the backend’s message "%s" is translated', (text, told) => {
  expect(localizeContextNotice(text, intl)).toMatch(told)
})

test('only a plain compaction notice is translated, not a reply that contains the same words', () => {
  expect(localizeCompactionNotice('compaction complete. ', intl)).toMatch(/is now a summary/)
  const reply = 'Compaction complete, 12 messages removed'
  expect(localizeCompactionNotice(reply, intl)).toBe(reply)
})
