/*
 * Holds the texts of the configuration editor: its card and dialog, the field and save button of a
 * row, and the toasts after saving and resetting. `ConfigSettings` and `ConfigEntryRow` share this
 * one object and format its entries with `formatMessage`.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * The three entries outside `defineMessages` take a value, which their type arguments name. For
 * `name` the row passes the label made from the key, so a label "Mode" gives the placeholder
 * "Enter Mode". `provider` is the stored provider as text; when that is blank, `description` is
 * shown instead.
 */
export const configSettingsMessages = {
  ...defineMessages({
    configReset: { id: 'configSettings.configReset', defaultMessage: 'Configuration Reset' },
    configResetMsg: {
      id: 'configSettings.configResetMsg',
      defaultMessage: 'All changes have been reverted',
    },
    configUpdated: { id: 'configSettings.configUpdated', defaultMessage: 'Configuration Updated' },
    configurationEditor: {
      id: 'configSettings.configurationEditor',
      defaultMessage: 'Configuration Editor',
    },
    description: {
      id: 'configSettings.description',
      defaultMessage: 'Edit your qem configuration settings',
    },
    done: { id: 'configSettings.done', defaultMessage: 'Done' },
    editConfiguration: {
      id: 'configSettings.editConfiguration',
      defaultMessage: 'Edit Configuration',
    },
    noSettings: {
      id: 'configSettings.noSettings',
      defaultMessage: 'No configuration settings found.',
    },
    resetChanges: { id: 'configSettings.resetChanges', defaultMessage: 'Reset Changes' },
    saving: { id: 'configSettings.saving', defaultMessage: 'Saving...' },
    title: { id: 'configSettings.title', defaultMessage: 'Configuration' },
  }),
  configUpdatedMsg: defineMessage<{ name: MessageValue }>({
    id: 'configSettings.configUpdatedMsg',
    defaultMessage: 'Successfully saved "{name}"',
  }),
  descriptionWithProvider: defineMessage<{ provider: MessageValue }>({
    id: 'configSettings.descriptionWithProvider',
    defaultMessage: 'Edit your qem configuration settings (current settings for {provider})',
  }),
  enterValue: defineMessage<{ name: MessageValue }>({
    id: 'configSettings.enterValue',
    defaultMessage: 'Enter {name}',
  }),
}
