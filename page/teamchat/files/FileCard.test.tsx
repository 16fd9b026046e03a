import { cleanup, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test } from 'vitest'
import type { ColabFileState } from '../client/downloads'
import { FileCard } from './FileCard'
import { FileName } from './FileName'

afterEach(cleanup)

const saved: ColabFileState = { status: 'done', name: 'offer.pdf', path: '/downloads/offer.pdf' }

test.each([
  { path: 'files/1', fileState: undefined, button: 'Download' },
  { path: 'files/1', fileState: saved, button: 'Show in folder' },
  // The platform has removed the file.
  { path: '', fileState: undefined, button: undefined },
  { path: '', fileState: saved, button: 'Show in folder' },
])('a file at "$path" with the state $fileState.status has the button $button', (file) => {
  const body = JSON.stringify({ name: 'offer\u202e.pdf', path: file.path })
  render(
    <IntlProvider locale="en">
      <FileCard conversation="g" seq={1} body={body} fileState={file.fileState} onShow={() => {}} />
    </IntlProvider>,
  )
  expect(screen.queryByRole('button')?.textContent).toBe(file.button)
  expect(screen.getByTitle('offer.pdf')).toBeTruthy()
})

test('a long name always shows the ending by which the system opens the file', () => {
  render(<FileName name="Contract.pdf - signed by all partners.exe" />)
  expect(screen.getByText('.exe').className).toContain('shrink-0')
})
