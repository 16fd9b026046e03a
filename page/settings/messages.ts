import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const saveMessages = {
  ...defineMessages({
    save: { id: 'shortcutRecorder.save', defaultMessage: 'Save' },
    saveFailed: { id: 'configSettings.saveFailed', defaultMessage: 'Save Failed' },
  }),
  saveFailedMsg: defineMessage<{ name: MessageValue }>({
    id: 'configSettings.saveFailedMsg',
    defaultMessage: 'Failed to save "{name}"',
  }),
}
