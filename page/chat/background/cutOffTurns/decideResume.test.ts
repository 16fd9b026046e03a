import { expect, test } from 'vitest'
import type { ChatMessage } from '../../../core/chat/chatMessage'
import { isAnswered } from '../../../core/chat/messageRoles'
import { agent, call, image, notice, result, user } from '../testConversation'
import { decideResume } from './decideResume'

const asked = user('Go')
const withImage = { ...user('Look', image), created: asked.created + 10 }
const again = (repeat: ChatMessage) => ({ repeat, messageId: repeat.id })

test.each([
  { why: 'a reply', messages: [asked, agent('Done')], way: undefined },
  { why: 'a notice after the reply', messages: [asked, agent('Done'), notice('Saved')] },
  { why: 'an image is a reply', messages: [asked, agent(image)] },
  { why: 'nothing yet', messages: [agent('Hi'), withImage], way: again(withImage) },
  { why: 'only a notice', messages: [asked, notice('Busy')], way: again(asked) },
  { why: 'an empty reply', messages: [asked, agent(' ')], way: again(asked) },
  { why: 'a call after the text', messages: [asked, agent('Now', call('make'))], way: 'continue' },
  { why: 'no conclusion', messages: [asked, agent(call('x')), result('x')], way: 'continue' },
  { why: 'a cleared conversation', messages: [], way: undefined },
  { why: 'a command that needs no answer', messages: [user('/compact')], way: undefined },
])('$why', ({ messages, way }) => {
  expect(isAnswered(messages) ? undefined : decideResume(messages)).toEqual(way)
})
