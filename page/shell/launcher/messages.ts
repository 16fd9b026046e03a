import { defineMessages } from 'react-intl'

export const launcherMessages = defineMessages({
  placeholder: { id: 'launcher.placeholder', defaultMessage: 'Ask qem anything...' },
})
