import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test } from 'vitest'
import { ImagePreview } from './ImagePreview'

afterEach(cleanup)

test('a click enlarges or shrinks an image, and a broken image shows an error', () => {
  render(
    <IntlProvider locale="en">
      <ImagePreview src="data:image/png;base64,AA==" />
    </IntlProvider>,
  )
  const image = screen.getByRole('img', { name: 'qem image' })
  fireEvent.click(image)
  expect(screen.getByText('Click to collapse')).toBeTruthy()
  fireEvent.click(image)
  expect(screen.getByText('Click to expand')).toBeTruthy()
  fireEvent.error(image)
  expect(document.body.textContent).toBe('Unable to load image')
})
