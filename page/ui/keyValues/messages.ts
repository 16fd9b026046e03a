import { defineMessage, type MessageValue } from 'react-intl'

export const keyValueMessages = {
  edit: defineMessage({ id: 'promptsSettings.edit', defaultMessage: 'Edit' }),
  remove: defineMessage<{ key: MessageValue }>({
    id: 'contextWindowOverrides.remove',
    defaultMessage: 'Remove {key}',
  }),
}
