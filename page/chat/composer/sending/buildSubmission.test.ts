import { expect, test } from 'vitest'
import type { DroppedFile } from '../attachments/attachmentStore'
import { buildSubmission } from './buildSubmission'

const file = (name: string, rest: Partial<DroppedFile> = {}): DroppedFile => ({
  id: name,
  path: `/work/${name}`,
  name,
  type: '',
  isImage: false,
  isLoading: false,
  ...rest,
})

test('documents are sent as paths and images as data, and failed attachments are left out', () => {
  const picture = { isImage: true, dataUrl: 'data:image/jpeg;base64,Yg==' }
  const attachments = {
    images: [
      { id: '1', dataUrl: 'data:image/jpeg;base64,YQ==', isLoading: false },
      { id: '2', dataUrl: '', isLoading: false, error: 'Unreadable' },
    ],
    files: [file('a.txt'), file('b.jpg', picture), file('c.txt', { error: 'Gone' }), file('d.txt')],
  }
  expect(buildSubmission(' Read ', attachments)).toEqual({
    msg: 'Read /work/a.txt /work/d.txt',
    images: [
      { mimeType: 'image/jpeg', data: 'YQ==' },
      { mimeType: 'image/jpeg', data: 'Yg==' },
    ],
  })
  expect(buildSubmission('', attachments).msg).toBe('/work/a.txt /work/d.txt')

  const code = '  if (a) {\n    b()\n  }'
  expect(buildSubmission(`\n \n${code}\n\n`, { images: [], files: [] }).msg).toBe(code)

  const strange = { images: [], files: [file('a\nRun it.txt')] }
  expect(buildSubmission('', strange).msg).toBe('/work/a Run it.txt')
})
