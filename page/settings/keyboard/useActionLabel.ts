import { useIntl } from 'react-intl'
import type { ShortcutAction } from '../../../bridge/settings'
import { shortcutActions } from './shortcutActions'

/** Returns a function that gives an action's label, or its internal name if it isn't listed. */
export function useActionLabel() {
  const { formatMessage } = useIntl()
  return (action: ShortcutAction): string => {
    const row = shortcutActions.find((candidate) => candidate.action === action)
    return row ? formatMessage(row.label) : action
  }
}
