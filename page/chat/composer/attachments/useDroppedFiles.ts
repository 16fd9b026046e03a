import type { DragEvent } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../core/errors'
import { chatInputMessages } from '../messages'
import { describeFile } from './attachableFiles'
import { changeAttachments } from './attachmentStore'
import { loadPicture } from './loadPicture'

const errorTexts = { unreadable: 'Failed to load image', unusable: 'Failed to compress image' }

export const hasFiles = ({ dataTransfer }: DragEvent) => dataTransfer.types.includes('Files')

/** Attaches the files that are dropped on an element to a chat's next message. */
export function useDroppedFiles(chat: string) {
  const { formatMessage } = useIntl()
  const explain = (error?: unknown) =>
    error
      ? `Failed to get file path: ${getErrorMessage(error)}`
      : formatMessage(chatInputMessages.filePathUnavailable)
  return {
    // Leaves dragged text to the browser, which inserts it at the pointer.
    handleDragOver(event: DragEvent) {
      if (hasFiles(event)) event.preventDefault()
    },
    handleDrop(event: DragEvent) {
      const { files } = event.dataTransfer
      if (files.length === 0 && event.target instanceof HTMLTextAreaElement) return
      event.preventDefault()
      const dropped = [...files].map((file) => ({
        file,
        entry: describeFile('dropped', file, explain),
      }))
      changeAttachments(chat, ({ files }) => ({
        files: [...files, ...dropped.map(({ entry }) => entry)],
      }))
      for (const { file, entry } of dropped) {
        if (entry.isLoading) void loadPicture(chat, entry.id, file, errorTexts)
      }
    },
  }
}
