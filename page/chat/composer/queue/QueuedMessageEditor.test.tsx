import { cleanup, render } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { QueuedMessageEditor } from './QueuedMessageEditor'

afterEach(cleanup)

test.each<[string, keys: string, kept: string | undefined]>([
  ['with a new text', '!', 'Then this!'],
  ['emptied', '{Control>}a{/Control}{Delete}', undefined],
  ['after Enter', '!{Enter}', 'Then this!'],
  ['after Escape', '!{Escape}', undefined],
])('an editor that goes away %s ends once, and keeps what was typed', async (_case, keys, kept) => {
  const onEnd = vi.fn()
  const { unmount } = render(
    <IntlProvider locale="en">
      <QueuedMessageEditor content="Then this" onEnd={onEnd} />
    </IntlProvider>,
  )
  await userEvent.keyboard(keys)
  unmount()
  expect(onEnd.mock.calls).toEqual([[kept]])
})
