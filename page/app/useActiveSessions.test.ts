/*
 * Tests the rule that decides which chats stay open, by opening ids one after another from an
 * empty list.
 */
import { expect, test } from 'vitest'
import type { ActiveSession } from '../chat/session/ChatSessions'
import { addActiveSession } from './useActiveSessions'

const open = (...ids: string[]) => ids.reduce<readonly ActiveSession[]>(addActiveSession, [])
const idsOf = (sessions: readonly ActiveSession[]) => sessions.map(({ sessionId }) => sessionId)

test('the ten most recently opened chats stay open, and reopening a chat makes it the newest', () => {
  const eleven = Array.from('abcdefghijk')
  expect(idsOf(open(...eleven))).toEqual(Array.from('bcdefghijk'))
  // Opening 'a' again moves it behind 'j', so 'b' is now the oldest and makes room for 'k'.
  expect(idsOf(open(...Array.from('abcdefghij'), 'a', 'k'))).toEqual(Array.from('cdefghijak'))
})

test('a chat in which the user is editing a message stays open', () => {
  // The attribute marks 'a' as being edited, so the eleventh chat pushes out 'b', the next oldest.
  document.body.innerHTML = '<div data-edited-session="a"></div>'
  expect(idsOf(open(...Array.from('abcdefghijk')))).toEqual(Array.from('acdefghijk'))
})
