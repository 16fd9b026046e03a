import { defineMessage, defineMessages, type MessageTag, type MessageValue } from 'react-intl'

export const dictationSettingsMessages = {
  ...defineMessages({
    addApiKey: { id: 'dictationSettings.addApiKey', defaultMessage: 'Add API Key' },
    apiKey: { id: 'dictationSettings.apiKey', defaultMessage: 'API Key' },
    cancel: { id: 'dictationSettings.cancel', defaultMessage: 'Cancel' },
    chooseVoiceConversion: {
      id: 'dictationSettings.chooseVoiceConversion',
      defaultMessage: 'Choose how voice is converted to text',
    },
    configured: { id: 'dictationSettings.configured', defaultMessage: '(Configured)' },
    disabled: { id: 'dictationSettings.disabled', defaultMessage: 'Disabled' },
    enterApiKey: { id: 'dictationSettings.enterApiKey', defaultMessage: 'Enter your API key' },
    notConfigured: { id: 'dictationSettings.notConfigured', defaultMessage: '(not configured)' },
    removeApiKey: { id: 'dictationSettings.removeApiKey', defaultMessage: 'Remove API Key' },
    requiredForTranscription: {
      id: 'dictationSettings.requiredForTranscription',
      defaultMessage: 'Required for transcription',
    },
    save: { id: 'dictationSettings.save', defaultMessage: 'Save' },
    updateApiKey: { id: 'dictationSettings.updateApiKey', defaultMessage: 'Update API Key' },
    voiceDictationProvider: {
      id: 'dictationSettings.voiceDictationProvider',
      defaultMessage: 'Voice Dictation Provider',
    },
  }),
  configureApiKey: defineMessage<{ settingsPath: MessageValue; b: MessageTag }>({
    id: 'dictationSettings.configureApiKey',
    defaultMessage: 'Configure the API key in <b>{settingsPath}</b>',
  }),
  configuredIn: defineMessage<{ settingsPath: MessageValue }>({
    id: 'dictationSettings.configuredIn',
    defaultMessage: '✓ Configured in {settingsPath}',
  }),
}

export const localModelManagerMessages = {
  ...defineMessages({
    active: { id: 'localModelManager.active', defaultMessage: 'Active' },
    deleteConfirm: {
      id: 'localModelManager.deleteConfirm',
      defaultMessage: 'Delete this model? You can re-download it later.',
    },
    download: { id: 'localModelManager.download', defaultMessage: 'Download' },
    downloaded: { id: 'localModelManager.downloaded', defaultMessage: 'Downloaded' },
    gpuAcceleration: {
      id: 'localModelManager.gpuAcceleration',
      defaultMessage:
        'Supports GPU acceleration (CUDA for NVIDIA, Metal for Apple Silicon). GPU features must be enabled at build time for hardware acceleration.',
    },
    noModels: { id: 'localModelManager.noModels', defaultMessage: 'No models available' },
    recommended: { id: 'localModelManager.recommended', defaultMessage: 'Recommended' },
    recommendedForHardware: {
      id: 'localModelManager.recommendedForHardware',
      defaultMessage: 'Recommended for your hardware',
    },
    showRecommendedOnly: {
      id: 'localModelManager.showRecommendedOnly',
      defaultMessage: 'Show recommended only',
    },
  }),
  showAllModels: defineMessage<{ count: MessageValue }>({
    id: 'localModelManager.showAllModels',
    defaultMessage: 'Show all models ({count} more)',
  }),
}

export const microphoneSelectorMessages = {
  ...defineMessages({
    chooseDescription: {
      id: 'microphoneSelector.chooseDescription',
      defaultMessage: 'Choose which microphone to use for dictation',
    },
    grantAccess: { id: 'microphoneSelector.grantAccess', defaultMessage: 'Grant Access' },
    grantAccessDescription: {
      id: 'microphoneSelector.grantAccessDescription',
      defaultMessage: 'Grant access to see available microphones',
    },
    microphone: { id: 'microphoneSelector.microphone', defaultMessage: 'Microphone' },
    selectedMicrophone: {
      id: 'microphoneSelector.selectedMicrophone',
      defaultMessage: 'Selected Microphone',
    },
    stop: { id: 'microphoneSelector.stop', defaultMessage: 'Stop' },
    systemDefault: { id: 'microphoneSelector.systemDefault', defaultMessage: 'System Default' },
    test: { id: 'microphoneSelector.test', defaultMessage: 'Test' },
  }),
  microphoneLabel: defineMessage<{ index: MessageValue }>({
    id: 'microphoneSelector.microphoneLabel',
    defaultMessage: 'Microphone {index}',
  }),
  speakToTest: defineMessage<{ seconds: MessageValue }>({
    id: 'microphoneSelector.speakToTest',
    defaultMessage: 'Speak to test your microphone ({seconds}s)',
  }),
}
