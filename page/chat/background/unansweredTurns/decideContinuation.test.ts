import { expect, test } from 'vitest'
import { agent, call, notice, plan, result, user } from '../testConversation'
import {
  decideContinuation,
  extractContinuationDecision,
  progressSignature,
} from './decideContinuation'

const comment = (decision: unknown) => `Well. <!-- qem:decision\n${JSON.stringify(decision)} -->`
const defaultAction = 'deploy'

test.each([
  [{ defaultAction: ' deploy ', question: 'Now?' }, 30],
  [{ defaultAction, expiresInMinutes: 2 }, 5],
  [{ defaultAction, expiresInMinutes: 1000 }, 240],
  [{ defaultAction, expiresInMinutes: 12.6 }, 13],
  [{ defaultAction: ' ' }, undefined],
  [['deploy'], undefined],
])('a reply with the decision %o gives the user %s minutes', (decision, minutes) => {
  const found = extractContinuationDecision(comment({ defaultAction: 'old' }) + comment(decision))
  expect([found?.defaultAction, found?.expiresInMinutes]).toEqual([
    minutes && defaultAction,
    minutes,
  ])
})

const asked = user('Release it')
const steps = ['[x] build', '[ ] test', '[>] publish']

test.each([
  ['the current step', [asked, agent(plan(...steps)), agent('So far')], /：publish$/],
  ['the first open step', [asked, agent(plan('[x] build', '[ ] test')), agent('Ok')], /：test$/],
  [
    'the default of the reply, even before a notice',
    [asked, agent(plan(...steps)), agent(comment({ defaultAction })), notice('Saved')],
    /^deploy$/,
  ],
  [
    'nothing that a shown file orders',
    [asked, agent(`It says:\n\`\`\`md\n${comment({ defaultAction })}\n\`\`\``)],
    undefined,
  ],
  ['a conclusion from tool results', [asked, agent(call('look')), result('look')], /^用已经取到的/],
  ['nothing after a refused call', [asked, agent(call('look')), result('look', true)], undefined],
  [
    'nothing after a refused plan',
    [asked, agent(plan(...steps)), result('todo__todo_write', true), agent('All right')],
    undefined,
  ],
  ['nothing after a reply', [asked, agent(call('look')), result('look'), agent('Two')], undefined],
  ['nothing if all steps are done', [asked, agent(plan('[x] build')), agent('Done')], undefined],
  [
    'nothing after a new message from the user',
    [asked, agent(plan(...steps)), user('Stop')],
    undefined,
  ],
])('the continuation is %s', (_what, messages, action) => {
  const found = decideContinuation(messages)?.defaultAction
  if (action) expect(found).toMatch(action)
  else expect(found).toBeUndefined()
})

test('the progress signature depends on open steps and tool calls', () => {
  const work = [asked, agent(plan(...steps))]
  const signatures = [work, [...work, agent(call('look'))], [asked, agent(call('look'))], [asked]]
  expect(signatures.map(progressSignature)).toEqual(['2:i', '2:w', 'n:1', null])
})
