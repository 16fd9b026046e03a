import type { ComponentProps } from 'react'
import { IntlProvider } from 'react-intl'
import { useTimeZone } from '../core/hooks/useTimeZone'

/** Without a zone of its own, `IntlProvider` would keep the one in which the window was opened. */
export const LocalIntlProvider = (props: ComponentProps<typeof IntlProvider>) => (
  <IntlProvider {...props} timeZone={useTimeZone()} />
)
