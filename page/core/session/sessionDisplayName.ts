import type { SessionRecord } from './sessionRecord'

/** A name that the user has chosen, else the title of the session's recipe, else the agent's name. */
export const getSessionDisplayName = ({ name, user_set_name, recipe }: SessionRecord): string =>
  user_set_name ? name : recipe?.title || name
