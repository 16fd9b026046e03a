import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const elicitationRequestMessages = {
  ...defineMessages({
    accept: { id: 'elicitationRequest.accept', defaultMessage: 'Accept' },
    cancelled: {
      id: 'elicitationRequest.cancelled',
      defaultMessage: 'Information request was cancelled.',
    },
    defaultMessage: {
      id: 'elicitationRequest.defaultMessage',
      defaultMessage: 'Qem needs some information from you.',
    },
    expired: {
      id: 'elicitationRequest.expired',
      defaultMessage: 'This request has expired. The extension will need to ask again.',
    },
    submit: { id: 'elicitationRequest.submit', defaultMessage: 'Submit' },
    submitError: {
      id: 'elicitationRequest.submitError',
      defaultMessage: 'This request is no longer active. The extension will need to ask again.',
    },
    submitted: { id: 'elicitationRequest.submitted', defaultMessage: 'Information submitted' },
  }),
  waitingForResponse: defineMessage<{ timeRemaining: MessageValue }>({
    id: 'elicitationRequest.waitingForResponse',
    defaultMessage: 'Waiting for your response ({timeRemaining} remaining)',
  }),
}

export const jsonSchemaFormMessages = {
  ...defineMessages({
    cancel: { id: 'jsonSchemaForm.cancel', defaultMessage: 'Cancel' },
    fieldRequired: { id: 'jsonSchemaForm.fieldRequired', defaultMessage: 'This field is required' },
    noFields: { id: 'jsonSchemaForm.noFields', defaultMessage: 'No fields to display' },
    selectPlaceholder: { id: 'jsonSchemaForm.selectPlaceholder', defaultMessage: 'Select...' },
    submit: { id: 'jsonSchemaForm.submit', defaultMessage: 'Submit' },
    wholeNumber: { id: 'jsonSchemaForm.wholeNumber', defaultMessage: 'Enter a whole number' },
  }),
  maxLength: defineMessage<{ maxLength: MessageValue }>({
    id: 'jsonSchemaForm.maxLength',
    defaultMessage: 'Maximum length is {maxLength}',
  }),
  maxValue: defineMessage<{ maximum: MessageValue }>({
    id: 'jsonSchemaForm.maxValue',
    defaultMessage: 'Maximum value is {maximum}',
  }),
  minLength: defineMessage<{ minLength: MessageValue }>({
    id: 'jsonSchemaForm.minLength',
    defaultMessage: 'Minimum length is {minLength}',
  }),
  minValue: defineMessage<{ minimum: MessageValue }>({
    id: 'jsonSchemaForm.minValue',
    defaultMessage: 'Minimum value is {minimum}',
  }),
}
