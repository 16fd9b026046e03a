/*
 * Holds the react-intl texts of a picture's preview. `previewHint` carries its own percent sign,
 * so a caller passes 150, not 1.5.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const colabMediaMessages = {
  ...defineMessages({
    closePreview: { id: 'colab.closePreview', defaultMessage: 'Close' },
  }),
  previewHint: defineMessage<{ percent: MessageValue }>({
    id: 'colab.previewHint',
    defaultMessage: 'Drag to pan · Scroll to zoom {percent}% · Double-click to reset',
  }),
}
