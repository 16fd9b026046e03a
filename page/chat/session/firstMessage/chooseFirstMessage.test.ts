/*
 * Checks as a table which submission, if any, an opened session sends by itself, depending on its
 * history, its recipe values and the wish that the agent go on.
 */
import { expect, test } from 'vitest'
import { type SessionRecord, toSessionRecord } from '../../../core/session/sessionRecord'
import { chooseFirstMessage } from './chooseFirstMessage'

const fresh = toSessionRecord({ sessionId: 's1', cwd: '/' }, {})
/**
 * Has one parameter, so a session with this recipe lacks values until `user_recipe_values` is set
 * or its type is 'scheduled'.
 */
const recipe: SessionRecord['recipe'] = {
  version: '1.0.0',
  title: 'Greeter',
  description: 'Greets',
  parameters: [{ key: 'name', description: 'Who', input_type: 'string', requirement: 'required' }],
}
const initialMessage = { msg: 'Hello', images: [] }
/**
 * The empty submission that stands for answering the last message again.
 */
const lastAgain = { msg: '', images: [] }

test.each([
  { sent: initialMessage, why: 'a new session', initialMessage },
  { sent: undefined, why: 'a session with a history', hasMessages: true, initialMessage },
  {
    sent: initialMessage,
    why: 'a fork, once its history is there',
    hasMessages: true,
    shouldStartAgent: true,
    initialMessage,
  },
  {
    sent: undefined,
    why: 'a fork whose history is still to come',
    session: { ...fresh, message_count: 2 },
    shouldStartAgent: true,
    initialMessage,
  },
  { sent: lastAgain, why: 'the agent is to go on', hasMessages: true, shouldStartAgent: true },
  { sent: undefined, why: 'nothing is wanted', hasMessages: true },
  { sent: undefined, why: 'values are missing', session: { ...fresh, recipe }, initialMessage },
  {
    sent: initialMessage,
    why: 'the values are there',
    session: { ...fresh, recipe, user_recipe_values: { name: 'Ada' } },
    initialMessage,
  },
  {
    sent: initialMessage,
    why: 'a schedule brings its values',
    session: { ...fresh, recipe, session_type: 'scheduled' },
    initialMessage,
  },
])('$why: sends $sent.msg', ({ sent, why: _why, ...opened }) => {
  // Each case overrides only what matters to it. For the fork without its history, `message_count`
  // 2 rules out a new session while `hasMessages` is still false, so the message has to wait.
  // `why` is taken out, as it only names the case.
  const defaults = { session: fresh, hasMessages: false, shouldStartAgent: false }
  expect(chooseFirstMessage({ ...defaults, ...opened })).toEqual(sent)
})
