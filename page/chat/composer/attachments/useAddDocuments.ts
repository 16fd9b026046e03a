import { useIntl } from 'react-intl'
import { chatInputMessages } from '../messages'
import { describeFile } from './attachableFiles'
import { changeAttachments } from './attachmentStore'

/** Attaches picked or pasted files that aren't pictures to a chat's next message. */
export function useAddDocuments(chat: string) {
  const pathUnavailable = useIntl().formatMessage(chatInputMessages.filePathUnavailable)
  return (documents: readonly File[]) => {
    const entries = documents.map((file) => describeFile('picked', file, () => pathUnavailable))
    changeAttachments(chat, ({ files }) => ({ files: [...files, ...entries] }))
  }
}
