/*
 * Declares the texts of the error boundary and of the loading screen, each with an id for the
 * catalogues and an English default.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const errorBoundaryMessages = {
  ...defineMessages({
    errorGeneric: { id: 'errorBoundary.errorGeneric', defaultMessage: 'An error occurred.' },
    heading: { id: 'errorBoundary.heading', defaultMessage: 'Oops!' },
    reload: { id: 'errorBoundary.reload', defaultMessage: 'Reload' },
  }),
  errorWithVersion: defineMessage<{ version: MessageValue }>({
    id: 'errorBoundary.errorWithVersion',
    defaultMessage: 'An error occurred in Qem v{version}.',
  }),
}

export const suspenseLoaderMessages = defineMessages({
  loading: { id: 'suspenseLoader.loading', defaultMessage: 'Loading…' },
})
