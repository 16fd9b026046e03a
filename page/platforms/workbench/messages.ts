/*
 * Holds the texts of the two workbench menus. Both objects have `title` and `openFailed`, so
 * `WorkbenchMenu` can take either.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const aqoWorkbenchMessages = {
  ...defineMessages({
    title: { id: 'aqoWorkbench.title', defaultMessage: 'Workbench' },
  }),
  openFailed: defineMessage<{ detail: MessageValue }>({
    id: 'aqoWorkbench.openFailed',
    defaultMessage: 'Could not open that page: {detail}',
  }),
}

/**
 * `empty` is needed here alone, for the hint that replaces the menu while there is no site
 * address.
 */
export const hoxWorkbenchMessages = {
  ...defineMessages({
    empty: {
      id: 'hoxWorkbench.empty',
      defaultMessage: 'No HOX site configured yet — connect it under the HOX Account tab first.',
    },
    title: { id: 'hoxWorkbench.title', defaultMessage: 'Workbench' },
  }),
  openFailed: defineMessage<{ detail: MessageValue }>({
    id: 'hoxWorkbench.openFailed',
    defaultMessage: 'Could not open that page: {detail}',
  }),
}
