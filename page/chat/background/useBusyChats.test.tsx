import { renderHook } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test, vi } from 'vitest'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { append, type Change, createQueuedMessage, startEdit } from '../../core/queue/queueChanges'
import { emptyQueue } from '../../core/queue/queueState'
import { stubLocks } from '../../core/testLocks'
import { useBusyChats } from './useBusyChats'

const message = { ...createQueuedMessage({ msg: 'Next', images: [] }), id: 'next' }
const left = { ...message, id: 'left', isHeldBack: true }

test.each<[string, Change, boolean]>([
  ['a message waits for the agent', append(message), true],
  [
    'a message follows one that only the user sends',
    (queue) => append(message)(append(left)(queue)),
    true,
  ],
  ['only the user sends what is left', append(left), false],
  ['the user edits the message', (queue) => startEdit('next')(append(message)(queue)), false],
])('whether a closed window lives on when %s', (_when, change, lives) => {
  stubLocks()
  const setBusyChats = vi.fn()
  vi.stubGlobal('hostBridge', { setBusyChats, showBusyChat: () => {} })
  const { unmount } = renderHook(useBusyChats, { wrapper: MemoryRouter })
  const chat = crypto.randomUUID()
  chatQueueStore.update(chat, () => change(emptyQueue))
  expect(setBusyChats.mock.calls).toEqual(lives ? [[[chat]]] : [])
  unmount()
})
