/*
 * Checks that a padded https address comes back trimmed, while script, file, scheme-less and
 * missing addresses all give undefined.
 */
import { expect, test } from 'vitest'
import { getTopUpUrl } from './notices'

test.each([
  { url: ' https://example.com/top-up ', opens: 'https://example.com/top-up' },
  { url: 'javascript:alert(1)', opens: undefined },
  { url: 'file:///etc/passwd', opens: undefined },
  { url: 'example.com', opens: undefined },
  { url: undefined, opens: undefined },
])('the top-up address $url opens $opens', ({ url, opens }) => {
  expect(getTopUpUrl({ top_up_url: url })).toBe(opens)
})
