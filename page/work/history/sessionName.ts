import type { IntlShape } from 'react-intl'
import type { SessionListItem } from '../../core/session/sessionList'
import { navigationPanelMessages } from '../../shell/sidebar/messages'

/** A session has no name before its first message. */
export const sessionName = ({ name }: SessionListItem, { formatMessage }: IntlShape): string =>
  name || formatMessage(navigationPanelMessages.untitledSession)
