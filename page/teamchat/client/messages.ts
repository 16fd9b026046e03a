import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const colabClientMessages = {
  ...defineMessages({
    errReadFile: { id: 'colab.errReadFile', defaultMessage: 'Could not read the file' },
    errWriteFile: { id: 'colab.errWriteFile', defaultMessage: 'Could not save to this computer' },
    previewDecodeFailed: {
      id: 'colab.previewDecodeFailed',
      defaultMessage: 'Could not decode this image',
    },
    previewEmpty: { id: 'colab.previewEmpty', defaultMessage: 'Nothing came back for this file' },
  }),
  errFileTooLarge: defineMessage<{ name: MessageValue; limit: MessageValue }>({
    id: 'colab.errFileTooLarge',
    defaultMessage: '{name} exceeds the {limit} limit',
  }),
  previewIncomplete: defineMessage<{ bytes: MessageValue; expected: MessageValue }>({
    id: 'colab.previewIncomplete',
    defaultMessage: 'File is incomplete ({bytes}/{expected} bytes)',
  }),
}
