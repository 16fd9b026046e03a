import { defineMessage, type IntlShape } from 'react-intl'
import type { SessionRecord } from './sessionRecord'

/**
 * A name that the user has chosen, else the title of the session's recipe, else the agent's name.
 * Empty before the first message.
 */
export const getSessionDisplayName = ({ name, user_set_name, recipe }: SessionRecord): string =>
  user_set_name ? name : recipe?.title || name

const untitled = defineMessage({
  id: 'navigationPanel.untitledSession',
  defaultMessage: 'Untitled session',
})

/** What is shown as a session's name, also when it has none. */
export const nameOrUntitled = (name: string, { formatMessage }: IntlShape): string =>
  name || formatMessage(untitled)
