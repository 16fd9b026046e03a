/*
 * Holds the texts for notices about model changes and for the model label. Messages with
 * placeholders are defined singly through `defineMessage`, whose type parameter names the values a
 * caller passes in; the plain ones share one `defineMessages` call, and its result is spread into
 * the same object.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const modelAndProviderContextMessages = {
  ...defineMessages({
    modelChangedTitle: {
      id: 'modelAndProviderContext.modelChangedTitle',
      defaultMessage: 'Model changed',
    },
    selectModel: { id: 'modelAndProviderContext.selectModel', defaultMessage: 'Select Model' },
    unknownProviderMsg: {
      id: 'modelAndProviderContext.unknownProviderMsg',
      defaultMessage: 'Unknown provider in config -- please inspect your config.yaml',
    },
    unknownProviderTitle: {
      id: 'modelAndProviderContext.unknownProviderTitle',
      defaultMessage: 'Provider name lookup',
    },
  }),
  modelChangeFailed: defineMessage<{ provider: MessageValue; model: MessageValue }>({
    id: 'modelAndProviderContext.modelChangeFailed',
    defaultMessage: '{provider}/{model} failed',
  }),
  switchModelSuccess: defineMessage<{ model: MessageValue; provider: MessageValue }>({
    id: 'modelAndProviderContext.switchModelSuccess',
    defaultMessage: 'Successfully switched models -- using {model} from {provider}',
  }),
}
