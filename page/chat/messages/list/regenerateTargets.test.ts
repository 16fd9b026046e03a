/*
 * Checks that each reply gets the latest prompt before it as its target, and that user messages,
 * including the tool result, get none.
 */
import { expect, test } from 'vitest'
import { agent, image, result, user } from '../../background/testConversation'
import { findRegenerateTargets } from './regenerateTargets'

test('a reply is regenerated from the user message before it, even if that has only an image', () => {
  const question = user('What is this?')
  const picture = user(image)
  const messages = [question, agent('What?'), picture, agent('I look'), result('a'), agent('A cat')]
  const targets = findRegenerateTargets(messages)
  expect(targets.map((target) => target?.id)).toEqual(
    [undefined, question, undefined, picture, undefined, picture].map((message) => message?.id),
  )
  // A prompt without text still yields a target, with an empty text beside its image.
  expect(targets[3]).toMatchObject({ text: '', images: [{ data: 'AAAA' }] })
})
