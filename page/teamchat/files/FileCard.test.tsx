import { cleanup, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test } from 'vitest'
import type { ColabFileState } from '../client/downloads'
import { FileCard } from './FileCard'
import { FileName } from './FileName'
import { shortenFileName } from './fileNameEnding'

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

test.each([
  ['Plan for 2027.pdf', 'Plan for 2027.pdf'],
  ['Contract.pdf - signed by all partners.exe', 'Contract.pdf - s….exe'],
  ['A name without any ending', 'A name without any e…'],
])('where names wrap, %j reads %j', (name, shown) => {
  expect(shortenFileName(name, 21)).toBe(shown)
})
