import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { emptyQueue } from '../../../core/queue/queueState'
import { QueuedMessageRow } from './QueuedMessageRow'
import type { MessageQueue } from './useMessageQueue'

afterEach(cleanup)

test('the composer gets files that are dropped on a queued message, but not dropped messages', () => {
  const message = { id: 'a', content: 'Then this', timestamp: 0, images: [] }
  const messageQueue: Partial<MessageQueue> = { queue: { ...emptyQueue, messages: [message] } }
  const onComposerDrop = vi.fn()
  const onDrop = vi.fn()
  render(
    <IntlProvider locale="en">
      <ul onDrop={onComposerDrop}>
        <QueuedMessageRow
          message={message}
          index={0}
          messageQueue={messageQueue as MessageQueue}
          isDragged={false}
          onDrag={() => {}}
          onDrop={onDrop}
        />
      </ul>
    </IntlProvider>,
  )
  const drop = (type: string) => {
    fireEvent.drop(screen.getByText('Then this'), { dataTransfer: { types: [type] } })
    return [onComposerDrop.mock.calls.length, onDrop.mock.calls.length]
  }
  expect([drop('Files'), drop('text/html')]).toEqual([
    [1, 0],
    [1, 1],
  ])
})
