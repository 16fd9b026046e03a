import { expect, test } from 'vitest'
import { createUserMessage } from '../chat/chatMessage'
import { createQueuedMessage } from './queueChanges'
import { hasArrived } from './sentMessages'

test('a message has arrived when the conversation holds its text and all its images', () => {
  const picture = (data: string) => ({ data, mimeType: 'image/png' })
  const [cat, dog] = [picture('cat'), picture('dog')]
  const sent = { ...createQueuedMessage({ msg: 'Look', images: [cat, cat] }), earlierCopies: 0 }
  expect(hasArrived([createUserMessage('Look', [cat])], sent)).toBe(true)
  expect(hasArrived([createUserMessage('Look', [cat, dog])], sent)).toBe(false)
  expect(hasArrived([createUserMessage('See', [cat])], sent)).toBe(false)
})
