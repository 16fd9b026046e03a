import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { leaveFocus } from './leaveFocus'

test('typing can go on after a click on "Copy", but not after one on another button', async () => {
  render(
    <>
      <textarea />
      {/* biome-ignore lint/a11y/noStaticElementInteractions: as the conversation */}
      <div onMouseDown={leaveFocus}>
        <button type="button" className="copy-code">
          Copy
        </button>
        <button type="button">Details</button>
      </div>
    </>,
  )
  const box = screen.getByRole('textbox')
  await userEvent.click(box)
  await userEvent.click(screen.getByText('Copy'))
  expect(document.activeElement).toBe(box)
  await userEvent.click(screen.getByText('Details'))
  expect(document.activeElement).not.toBe(box)
})
