/*
 * Checks both ways of recognising a message in the conversation: by the number of equal copies,
 * and by age when nobody counted.
 */
import { expect, test } from 'vitest'
import { createUserMessage } from '../chat/chatMessage'
import { createQueuedMessage } from './queueChanges'
import { hasArrived } from './sentMessages'

test('a message has arrived when the conversation holds its text and all its images', () => {
  const picture = (data: string) => ({ data, mimeType: 'image/png' })
  const [cat, dog] = [picture('cat'), picture('dog')]
  const sent = { ...createQueuedMessage({ msg: 'Look', images: [cat, cat] }), earlierCopies: 0 }
  // Both cats count as one picture, and one copy exceeds the zero earlier ones.
  expect(hasArrived([createUserMessage('Look', [cat])], sent)).toBe(true)
  expect(hasArrived([createUserMessage('Look', [cat, dog])], sent)).toBe(false)
  expect(hasArrived([createUserMessage('See', [cat])], sent)).toBe(false)
})

test('a queued message that a crashed window left uncounted is told from an older equal one', () => {
  const queued = { ...createQueuedMessage({ msg: 'Go on', images: [] }), earlierCopies: null }
  const shown = (age: number) => {
    const message = createUserMessage('Go on', [])
    return { ...message, created: message.created - age }
  }
  // Ages are in seconds, since `hasArrived` divides the queuing time by 1000: 60 lies before it, 0
  // doesn't.
  expect(hasArrived([shown(60)], queued)).toBe(false)
  expect(hasArrived([shown(60), shown(0)], queued)).toBe(true)
})
