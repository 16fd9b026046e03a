/*
 * Tests the three ways to attach files, which are pasting, picking and dropping, against the real
 * attachment store and the rendered tiles. Image scaling, toasts and the host's path lookup are
 * replaced. The ways differ in their rules: pasted and picked pictures count towards a limit of 10
 * and are loaded as images, dropped pictures are listed among the files without that limit, and
 * documents are attached by their path on disk.
 */
import { cleanup, fireEvent, render, renderHook, screen } from '@testing-library/react'
import type { ReactNode } from 'react'
import { IntlProvider } from 'react-intl'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { downscaleImageDataUrl } from '../../../core/chat/downscaleImage'
import { AttachmentTiles } from './AttachmentTiles'
import {
  changeAttachments,
  getAttachments,
  moveAttachments,
  noAttachments,
} from './attachmentStore'
import { useDroppedFiles } from './useDroppedFiles'
import { usePaste } from './usePaste'
import { usePickedFiles } from './usePickedFiles'

vi.mock('../../../core/chat/downscaleImage')
vi.mock('../../../ui/toasts/showToast')

const chat = 'chat'
/**
 * The only file with a known path; for any other name the stub returns an empty string, which
 * stands for a file that can't be located.
 */
const paths = new Map([['report.pdf', '/home/me/report.pdf']])
beforeAll(() => {
  vi.stubGlobal('hostBridge', { getPathForFile: ({ name }: File) => paths.get(name) ?? '' })
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
})
afterAll(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})
// The store outlives a test, so the chat is emptied each time. The scaling mock is set again as
// well, because one test makes it reject.
beforeEach(() => {
  changeAttachments(chat, () => noAttachments)
  // The suffix proves that a shown picture went through scaling.
  vi.mocked(downscaleImageDataUrl).mockImplementation(async (source) => `${source}#small`)
})
afterEach(cleanup)

const wrapper = ({ children }: { children: ReactNode }) => (
  <IntlProvider locale="en">{children}</IntlProvider>
)
const makePictures = (count: number) =>
  Array.from(
    { length: count },
    (_, index) => new File(['a'], `${index}.png`, { type: 'image/png' }),
  )

const insert = vi.fn()
/**
 * Puts the paste handler and the tiles together, so a test can paste into the text box and look at
 * the result.
 */
function Composer() {
  const textBox = { getText: () => '', setText() {}, insert, focus() {}, send() {} }
  return (
    <>
      <textarea onPaste={usePaste(chat, textBox)} />
      <AttachmentTiles chat={chat} />
    </>
  )
}

/** Returns true when the paste is left to the text box itself. */
const paste = (files: File[], html = '', text = html) => {
  // Any type but HTML gets the plain text, which equals the HTML unless a test passes its own.
  const getData = (type: string) => (type === 'text/html' ? html : text)
  // `fireEvent` returns false when a handler called `preventDefault`, which is how the paste hook
  // takes over.
  return fireEvent.paste(screen.getByRole('textbox'), { clipboardData: { files, getData } })
}

test('pasted files are attached, pictures once they are scaled down', async () => {
  render(<Composer />, { wrapper })
  expect(paste([...makePictures(1), new File([], 'report.pdf')])).toBe(false)
  expect(getAttachments(chat).files).toMatchObject([{ path: '/home/me/report.pdf' }])
  // Checked without waiting: the tile is there at once and its content follows.
  expect(getAttachments(chat).images).toMatchObject([{ isLoading: true, dataUrl: '' }])
  const picture = await screen.findByRole<HTMLImageElement>('img')
  // "YQ==" is the letter "a", the content of each test picture, in Base64.
  expect(picture.src).toBe('data:image/png;base64,YQ==#small')
  fireEvent.click(screen.getByRole('button', { name: 'Remove image' }))
  expect(getAttachments(chat).images).toEqual([])
})

test('a picture removed while loading stays removed, and a broken one shows an error', async () => {
  render(<Composer />, { wrapper })
  vi.mocked(downscaleImageDataUrl).mockRejectedValue(new Error('Broken'))
  paste(makePictures(2))
  // Removes the first of two pictures before either has failed. When its result arrives it must
  // not be added again, so a single alert remains.
  changeAttachments(chat, ({ images }) => ({ images: images.slice(1) }))
  expect((await screen.findByRole('alert')).textContent).toBe('Failed to read image file')
  expect(getAttachments(chat).images).toHaveLength(1)
})

// The load was started for the first chat, so its result has to find the picture by where it is
// now. Otherwise it would spin in the other chat forever.
test('a picture that moves to another chat while loading appears there', async () => {
  render(<Composer />, { wrapper })
  paste(makePictures(1))
  moveAttachments(chat, 'other')
  await vi.waitFor(() =>
    expect(getAttachments('other').images).toMatchObject([{ isLoading: false }]),
  )
  expect(getAttachments(chat).images).toEqual([])
})

test('pasting too many pictures attaches none and shows an error for 5 seconds', () => {
  // Must come before the paste, or the timer that removes the error would run on the real clock.
  vi.useFakeTimers()
  render(<Composer />, { wrapper })
  // One picture over the limit rejects the whole paste, not just the eleventh, and the error takes
  // the form of an image entry.
  expect(paste(makePictures(11))).toBe(true)
  expect(getAttachments(chat).images).toMatchObject([
    {
      error: 'Cannot paste 11 image(s). Maximum 10 images per message allowed. Currently have 0.',
    },
  ])
  vi.advanceTimersByTime(5000)
  expect(getAttachments(chat).images).toEqual([])
  vi.useRealTimers()
})

// The failed picture is the eleventh entry, yet ten new ones are accepted, so entries with an
// error don't count towards the limit.
test('a picture that failed, and stays when the message is sent, leaves its place to another', () => {
  const failed = { id: '1', dataUrl: '', isLoading: false, error: 'Unreadable' }
  changeAttachments(chat, () => ({ images: [failed] }))
  render(<Composer />, { wrapper })
  paste(makePictures(10))
  expect(getAttachments(chat).images.filter(({ isLoading }) => isLoading)).toHaveLength(10)
})

// Spreadsheets put a picture of the cells on the clipboard beside the HTML, and the text is what
// the user wants. A picture that comes with nothing but its address as plain text is still
// attached.
test('cells of a spreadsheet are pasted as text, but a picture with its address as a picture', () => {
  render(<Composer />, { wrapper })
  const picture = new File(['a'], 'image.png', { type: 'image/png' })
  expect(paste([picture], '<td>12</td>')).toBe(true)
  expect(getAttachments(chat)).toEqual(noAttachments)
  expect(paste([picture], '', 'https://site.test/harbour.png')).toBe(false)
  expect(getAttachments(chat).images).toHaveLength(1)
})

test('text with links is pasted as Markdown, other text as it is', () => {
  render(<Composer />, { wrapper })
  expect(paste([], '<b>Bold</b>')).toBe(true)
  expect(paste([], 'A <a href="https://a.example">link</a>')).toBe(false)
  // Just the text with a link goes through `insert`; the bold text was left to the text box.
  expect(insert.mock.calls).toEqual([['A [link](https://a.example)']])
})

test('picked pictures are attached up to the limit, documents without limit', () => {
  const { result } = renderHook(() => usePickedFiles(chat), { wrapper })
  result.current(makePictures(9))
  // Browsers can't decode TIFF, so the scan is attached as a document.
  const scan = new File([], 'report.pdf', { type: 'image/tiff' })
  const documents = [scan, ...Array.from({ length: 11 }, () => new File([], 'report.pdf'))]
  // After 9 pictures one place is left, so the first of these 3 fits and two are dropped. The 12
  // documents with a path are all attached, and the last one gets an error instead of being left
  // out.
  result.current([...makePictures(3), ...documents, new File([], 'lost.pdf')])
  const { images, files } = getAttachments(chat)
  expect(images).toHaveLength(10)
  expect(files.filter(({ path }) => path === '/home/me/report.pdf')).toHaveLength(12)
  expect(files.at(-1)?.error).toBe('Could not read the local path of this file')
})

test('dropped files are attached with their path, dropped pictures with their content', async () => {
  const { result } = renderHook(() => useDroppedFiles(chat), { wrapper })
  render(
    <>
      <section aria-label="Zone" onDrop={result.current.handleDrop} />
      <AttachmentTiles chat={chat} />
    </>,
    { wrapper },
  )
  // Twelve pictures are more than pasting would accept, which shows that the limit doesn't apply
  // to drops.
  const files = [...makePictures(12), new File([], 'report.pdf'), new File([], 'Makefile')]
  fireEvent.drop(screen.getByRole('region'), { dataTransfer: { files } })
  expect(await screen.findAllByRole('img')).toHaveLength(12)
  expect(screen.getByText('MAKEFILE')).toBeDefined()
  // Dropped files keep their order, so the two documents follow the 12 pictures.
  const [report, makefile] = getAttachments(chat).files.slice(12)
  expect(report).toMatchObject({ path: '/home/me/report.pdf', isLoading: false })
  // Documents are sent as their path, so one without a path can't be sent.
  expect(makefile?.error).toBe('Could not read the local path of this file')
})
