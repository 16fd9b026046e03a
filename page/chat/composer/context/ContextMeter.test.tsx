import { render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { expect, test } from 'vitest'
import { ContextMeter } from './ContextMeter'

test('without a known limit the panel opens on the home screen but not in a chat', () => {
  const meters = [null, 's1'].map((sessionId) => (
    <ContextMeter key={sessionId} sessionId={sessionId} isAgentWorking={false} />
  ))
  render(<IntlProvider locale="en">{meters}</IntlProvider>)
  const buttons = screen.getAllByRole('button')
  expect(buttons.map(({ textContent }) => textContent)).toEqual(Array(2).fill('0 / 128k · 0%'))
  expect(buttons.map((button) => button.matches(':disabled'))).toEqual([false, true])
})
