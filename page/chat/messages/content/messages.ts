import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const contextManagementMessages = {
  ...defineMessages({
    compactingConversation: {
      id: 'contextManagement.compactingConversation',
      defaultMessage: 'qem is compacting the conversation…',
    },
    compactionComplete: {
      id: 'contextManagement.compactionComplete',
      defaultMessage: 'Conversation compacted — the long history is now a summary.',
    },
    emptyResponse: {
      id: 'contextManagement.emptyResponse',
      defaultMessage: 'The model returned an empty response. Resend your message to continue.',
    },
  }),
  autoCompactThreshold: defineMessage<{ percent: MessageValue }>({
    id: 'contextManagement.autoCompactThreshold',
    defaultMessage: 'Context reached the auto-compact threshold ({percent}%). Compacting now…',
  }),
}

export const imagePreviewMessages = defineMessages({
  altText: { id: 'imagePreview.altText', defaultMessage: 'qem image' },
  clickToCollapse: { id: 'imagePreview.clickToCollapse', defaultMessage: 'Click to collapse' },
  clickToExpand: { id: 'imagePreview.clickToExpand', defaultMessage: 'Click to expand' },
  unableToLoad: { id: 'imagePreview.unableToLoad', defaultMessage: 'Unable to load image' },
})
