import { expect, test, vi } from 'vitest'

test('attachments survive a reload, except those that were still loading', async () => {
  const before = await import('./attachmentStore')
  const read = { id: '1', dataUrl: 'data:image/jpeg;base64,YQ==', isLoading: false }
  before.changeAttachments('chat', () => ({
    images: [read, { id: '2', dataUrl: '', isLoading: true }],
  }))
  window.dispatchEvent(new Event('pagehide'))
  vi.resetModules()
  const after = await import('./attachmentStore')
  expect(after.getAttachments('chat')).toEqual({ images: [read], files: [] })
})
