import { cleanup, render } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { StrictMode } from 'react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { QueuedMessageEditor } from './QueuedMessageEditor'

afterEach(cleanup)

test.each<[string, keys: string, ends: unknown[], leaves: unknown[]]>([
  ['with a new text', '!', [], [['Then this!']]],
  ['after Enter', '!{Enter}', [['Then this!']], []],
  ['after Escape', '!{Escape}', [[undefined]], []],
])('an editor that closes %s reports that once', async (_case, keys, ends, leaves) => {
  const onEnd = vi.fn()
  const onLeave = vi.fn()
  const { unmount } = render(
    // As in the application, where it tests effects by an extra unmount in development.
    <StrictMode>
      <IntlProvider locale="en">
        <QueuedMessageEditor content="Then this" onEnd={onEnd} onLeave={onLeave} />
      </IntlProvider>
    </StrictMode>,
  )
  await userEvent.keyboard(keys)
  unmount()
  await Promise.resolve()
  expect([onEnd.mock.calls, onLeave.mock.calls]).toEqual([ends, leaves])
})
