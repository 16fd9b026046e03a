import { useIntl } from 'react-intl'
import type { ShortcutAction } from '../../../bridge/settings'
import { shortcutActions } from './shortcutActions'

/** What people call an action. One that isn't listed has only its own name. */
export function useActionLabel() {
  const { formatMessage } = useIntl()
  return (action: ShortcutAction): string => {
    const row = shortcutActions.find((candidate) => candidate.action === action)
    return row ? formatMessage(row.label) : action
  }
}
