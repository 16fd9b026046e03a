import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const modelSettingsButtonsMessages = defineMessages({
  configureProviders: {
    id: 'modelSettingsButtons.configureProviders',
    defaultMessage: 'Configure providers',
  },
  switchModels: { id: 'modelSettingsButtons.switchModels', defaultMessage: 'Switch models' },
})

export const contextWindowOverridesMessages = {
  ...defineMessages({
    description: {
      id: 'contextWindowOverrides.description',
      defaultMessage:
        "If a model's context window is detected incorrectly, enter the real size in tokens here. Only the listed provider/model is affected; every other model keeps automatic detection.",
    },
    empty: {
      id: 'contextWindowOverrides.empty',
      defaultMessage: 'No overrides set. All models use automatic detection.',
    },
    invalidKey: {
      id: 'contextWindowOverrides.invalidKey',
      defaultMessage: 'Use the form provider/model.',
    },
    invalidLimit: {
      id: 'contextWindowOverrides.invalidLimit',
      defaultMessage: 'Enter a positive whole number of tokens.',
    },
    keyLabel: { id: 'contextWindowOverrides.keyLabel', defaultMessage: 'Provider/model' },
    keyPlaceholder: {
      id: 'contextWindowOverrides.keyPlaceholder',
      defaultMessage: 'provider/model',
    },
    limitLabel: {
      id: 'contextWindowOverrides.limitLabel',
      defaultMessage: 'Window size in tokens',
    },
    limitPlaceholder: {
      id: 'contextWindowOverrides.limitPlaceholder',
      defaultMessage: 'e.g. 1000000',
    },
    listTitle: { id: 'contextWindowOverrides.listTitle', defaultMessage: 'Saved overrides' },
    save: { id: 'contextWindowOverrides.save', defaultMessage: 'Save' },
    saved: {
      id: 'contextWindowOverrides.saved',
      defaultMessage: 'Saved. Takes effect on the next turn.',
    },
    title: { id: 'contextWindowOverrides.title', defaultMessage: 'Context window overrides' },
  }),
  currentKey: defineMessage<{ key: MessageValue }>({
    id: 'contextWindowOverrides.currentKey',
    defaultMessage: 'Current model: {key}',
  }),
}

export const resetProviderSectionMessages = defineMessages({
  resetButton: {
    id: 'resetProviderSection.resetButton',
    defaultMessage: 'Reset Provider and Model',
  },
  resetDescription: {
    id: 'resetProviderSection.resetDescription',
    defaultMessage:
      "This will clear your selected model and provider settings. If no defaults are available, you'll be taken to the welcome screen to set them up again.",
  },
})

export const modelsSectionMessages = defineMessages({
  resetDescription: {
    id: 'modelsSection.resetDescription',
    defaultMessage: 'Clear your selected model and provider settings to start fresh',
  },
  resetTitle: { id: 'modelsSection.resetTitle', defaultMessage: 'Reset Provider and Model' },
})
