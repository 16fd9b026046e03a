/*
 * Checks which name, description and body `parseSkillMarkdown` gets from a skill's text, and how
 * the path supplies a missing name.
 */
import { expect, test } from 'vitest'
import { parseSkillMarkdown } from './parseSkillMarkdown'

/**
 * Its folder gives the name `reports` in the cases whose header has no name.
 */
const path = '/work/reports/SKILL.md'

// Covers quotes, colons, CRLF, a byte order mark, folded blocks and empty fields. An empty
// `description:` must not swallow the `license` line after it.
test.each([
  [
    '---\nname: "weekly"\ndescription: \'Sums up: all of it\'\n---\nDo it',
    'weekly',
    'Sums up: all of it',
  ],
  ['---\r\ndescription: x\r\n---\r\nDo it', 'reports', 'x'],
  ['\uFEFF---\nname:\ndescription: x\n---\nDo it', 'reports', 'x'],
  [
    '---\nname:\n  weekly\ndescription: >-\n  Sums\n\tup\nlicense: MIT\n---\nDo it',
    'weekly',
    'Sums up',
  ],
  ['---\ndescription:\nlicense: MIT\n---\nDo it', 'reports', ''],
  ['Do it', 'reports', ''],
])('%j has the name %s and the description %j', (text, name, description) => {
  expect(parseSkillMarkdown(text, path)).toEqual({ name, description, content: 'Do it' })
})

// The text is empty here, so the name can only come from the path. `/skill.md` has no folder to
// fall back on, which leaves the name empty.
test.each([
  ['C:\\work\\notes.MD', 'notes'],
  ['/skill.md', ''],
  ['C:\\reports\\skill.md', 'reports'],
])('a skill without a name in %s is named "%s"', (path, name) => {
  expect(parseSkillMarkdown('', path).name).toBe(name)
})
