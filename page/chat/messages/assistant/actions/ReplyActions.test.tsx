import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import katex from 'katex'
import { useRef } from 'react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { showErrorToast } from '../../../../ui/toasts/showToast'
import * as speech from '../../../voice/speechQueue'
import { ReplyActions } from './ReplyActions'

vi.mock('../../../../ui/toasts/showToast')
vi.mock('../../../voice/speechQueue')

const exportMessagePdf = vi.fn()
const exportMessageFile = vi.fn()
const writeClipboardText = vi.fn()
const time = '12/25/2026 3:45 PM'
const markdown = '**Take** `a.txt` & $x^2$'

function Reply() {
  const content = useRef<HTMLDivElement>(null)
  return (
    <IntlProvider locale="en">
      <div ref={content} dir="rtl">
        <b>Take</b> <button type="button">a.txt</button> &amp;{' '}
        <span dangerouslySetInnerHTML={{ __html: katex.renderToString('x^2') }} />{' '}
        <ol start={3}>
          <li>
            <input type="checkbox" checked disabled />
            Go
          </li>
        </ol>
      </div>
      <ReplyActions
        markdown={markdown}
        contentRef={content}
        time={time}
        regenerateTarget={undefined}
        onRegenerate={vi.fn()}
      />
    </IntlProvider>
  )
}

beforeEach(() =>
  vi.stubGlobal('hostBridge', { exportMessagePdf, exportMessageFile, writeClipboardText }),
)

afterEach(() => {
  cleanup()
  vi.resetAllMocks()
})

async function choose(item: string) {
  const user = userEvent.setup()
  render(<Reply />)
  await user.click(screen.getByTestId('assistant-message-export'))
  await user.click(screen.getByRole('menuitem', { name: item }))
}

test('an exported reply looks as rendered, without buttons', async () => {
  exportMessagePdf.mockResolvedValue({ success: true, filePath: '/tmp/reply.pdf' })
  await choose('Export as PDF')
  const [{ html, fileName }] = exportMessagePdf.mock.calls[0] ?? [{}]
  expect(fileName).toBe('qem-reply-12-25-2026-3-45-PM.pdf')
  expect(html).toContain(`<div class="time">${time}</div>`)
  expect(html).toContain('<div dir="rtl"><b>Take</b> a.txt &amp; ')
  expect(html).toContain('<math')
  expect(html).not.toContain('katex-html')
  expect(showErrorToast).not.toHaveBeenCalled()
})

test.each([
  { answer: { success: false, error: 'The disk is full' }, said: 'The disk is full' },
  { answer: { success: false, canceled: true }, said: undefined },
  { answer: new Error('No window'), said: 'No window' },
])('a failed export shows the error: $said', async ({ answer, said }) => {
  const settle = async () => {
    if (answer instanceof Error) throw answer
    return answer
  }
  exportMessagePdf.mockImplementation(settle)
  exportMessageFile.mockImplementation(settle)
  await choose('Export as PDF')
  cleanup()
  await choose('Export as Markdown')
  expect(exportMessageFile).toHaveBeenCalledExactlyOnceWith({
    content: markdown,
    fileName: 'qem-reply-12-25-2026-3-45-PM.md',
    extension: 'md',
  })
  const toast = [{ title: 'Export failed', msg: said }]
  await waitFor(() =>
    expect(vi.mocked(showErrorToast).mock.calls).toEqual(said ? [toast, toast] : []),
  )
})

test('a reply can be copied as plain text or as Markdown', async () => {
  const user = userEvent.setup()
  render(<Reply />)
  await user.click(screen.getByTestId('assistant-message-copy-text'))
  expect(writeClipboardText).toHaveBeenLastCalledWith('Take a.txt & x^2 \n3. [x] Go')
  await user.click(screen.getByTestId('assistant-message-copy-markdown'))
  expect(writeClipboardText).toHaveBeenLastCalledWith(markdown)
  expect(screen.getByText('Copied')).toBeTruthy()
})

test('the speak button starts reading aloud, and stops it even if another text is being read', async () => {
  const user = userEvent.setup()
  const speak = vi.mocked(speech.speakText)
  render(<Reply />)
  const press = () => user.click(screen.getByTestId('assistant-message-speak'))

  vi.mocked(speech.isSpeechPlaying).mockReturnValueOnce(true)
  await press()
  expect(speech.stopSpeechPlayback).toHaveBeenCalledOnce()
  expect(speak).not.toHaveBeenCalled()

  speak.mockResolvedValueOnce({ ok: false, error: 'cancelled', cancelled: true })
  await press()
  expect(speak).toHaveBeenCalledExactlyOnceWith(markdown)
  expect(showErrorToast).not.toHaveBeenCalled()

  speak.mockResolvedValueOnce({ ok: false, error: 'No voice' })
  await press()
  expect(showErrorToast).toHaveBeenCalledExactlyOnceWith({
    title: 'Speech playback failed',
    msg: 'No voice',
  })
})
