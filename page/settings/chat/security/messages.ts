/*
 * Holds the texts of the security settings as react-intl descriptors, each with an id to find a
 * translation by and an English default for when there is none. Components hand a descriptor to
 * formatMessage, in some cases after passing it through props, as happens with the descriptions of
 * the address and token fields. The tests find switches, fields and buttons by the English
 * wording, so a change of text here can break them.
 */
import { defineMessages } from 'react-intl'

/**
 * The ids are what translations are keyed by, so renaming one loses its translation, while a
 * property can be renamed with its uses in code. The two need not match: deleteToken has an id
 * under authSettings, unlike the rest. None of the texts has a placeholder, so formatMessage needs
 * no values. The threshold's description spells out 0.01 and 1.0 as plain text and has to be
 * edited by hand if the accepted range changes.
 */
export const securityToggleMessages = defineMessages({
  apiTokenDescription: {
    id: 'securityToggle.apiTokenDescription',
    defaultMessage: 'Authentication token for the classification service',
  },
  apiTokenOptional: {
    id: 'securityToggle.apiTokenOptional',
    defaultMessage: 'API Token (Optional)',
  },
  classificationEndpoint: {
    id: 'securityToggle.classificationEndpoint',
    defaultMessage: 'Classification Endpoint',
  },
  commandClassifierActive: {
    id: 'securityToggle.commandClassifierActive',
    defaultMessage: 'Command classifier active (auto-configured from environment)',
  },
  commandEndpointDescription: {
    id: 'securityToggle.commandEndpointDescription',
    defaultMessage: 'Enter the full URL for your command injection classification service',
  },
  commandInjectionDescription: {
    id: 'securityToggle.commandInjectionDescription',
    defaultMessage: 'Use ML models to detect malicious shell commands',
  },
  deleteToken: { id: 'authSettings.deleteCredential', defaultMessage: 'Delete credential' },
  detectionModel: { id: 'securityToggle.detectionModel', defaultMessage: 'Detection Model' },
  detectionModelDescription: {
    id: 'securityToggle.detectionModelDescription',
    defaultMessage: 'Select which ML model to use for prompt injection detection',
  },
  detectionThreshold: {
    id: 'securityToggle.detectionThreshold',
    defaultMessage: 'Detection Threshold',
  },
  enableCommandInjection: {
    id: 'securityToggle.enableCommandInjection',
    defaultMessage: 'Enable Command Injection ML Detection',
  },
  enablePromptInjection: {
    id: 'securityToggle.enablePromptInjection',
    defaultMessage: 'Enable Prompt Injection Detection',
  },
  enablePromptInjectionMl: {
    id: 'securityToggle.enablePromptInjectionMl',
    defaultMessage: 'Enable Prompt Injection ML Detection',
  },
  mlEndpointDescription: {
    id: 'securityToggle.mlEndpointDescription',
    defaultMessage:
      'Enter the full URL for your ML classification service (including model identifier)',
  },
  mlTokenDescription: {
    id: 'securityToggle.mlTokenDescription',
    defaultMessage: 'Authentication token for the ML service (e.g., HuggingFace token)',
  },
  overrideNotice: {
    id: 'securityToggle.overrideNotice',
    defaultMessage: 'This setting is managed by your organization and cannot be changed.',
  },
  promptInjectionDescription: {
    id: 'securityToggle.promptInjectionDescription',
    defaultMessage: 'Detect and prevent potential prompt injection attacks',
  },
  promptInjectionMlDescription: {
    id: 'securityToggle.promptInjectionMlDescription',
    defaultMessage: 'Use ML models to detect potential prompt injection in your chat',
  },
  thresholdDescription: {
    id: 'securityToggle.thresholdDescription',
    defaultMessage: 'Higher values are more strict (0.01 = very lenient, 1.0 = maximum strict)',
  },
  warpNotice: {
    id: 'securityToggle.warpNotice',
    defaultMessage:
      'Command injection detection works best when connected to your company network (required to reach the classification service).',
  },
})
