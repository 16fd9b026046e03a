/*
 * Asks in a native message box and reduces the answer to a yes or no.
 */
import type { IntlShape } from 'react-intl'
import { recipesViewMessages as messages } from './messages'

/** Asks whether to delete a recipe. */
export async function confirmDeletion(
  title: string,
  { formatMessage }: IntlShape,
): Promise<boolean> {
  // The order of the buttons matters, as the answer is an index into it. Index 0, cancel, is the
  // default, so confirming by reflex deletes nothing.
  const { response } = await hostBridge.showMessageBox({
    type: 'warning',
    buttons: [formatMessage(messages.cancel), 'Delete'],
    defaultId: 0,
    title: formatMessage(messages.deleteRecipeTitle),
    message: formatMessage(messages.deleteRecipeConfirm, { title }),
    detail: formatMessage(messages.deleteRecipeDetail),
  })
  // Any answer other than the second button counts as no.
  return response === 1
}
