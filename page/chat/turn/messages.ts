import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const chatMessages = {
  ...defineMessages({
    sendErrorProviderNotSet: {
      id: 'chat.sendError.providerNotSet',
      defaultMessage:
        'No AI model is configured yet. Open Settings → Models to add an API key, or connect to a server, then try again.',
    },
    sendErrorProviderNotSetAction: {
      id: 'chat.sendError.providerNotSetAction',
      defaultMessage: 'Open Settings',
    },
    sendErrorReasonAuth: {
      id: 'chat.sendError.reasonAuth',
      defaultMessage:
        'The model account is not signed in, or its key was rejected. Open Settings → Models to sign in or change the key, then try again.',
    },
    sendErrorReasonContextLength: {
      id: 'chat.sendError.reasonContextLength',
      defaultMessage:
        'This conversation is longer than the model context window. Start a new chat or compact the context, then try again.',
    },
    sendErrorReasonCredits: {
      id: 'chat.sendError.reasonCredits',
      defaultMessage:
        'The model provider is out of credits or quota. Top up or switch providers, then try again.',
    },
    sendErrorReasonDiskSpace: {
      id: 'chat.sendError.reasonDiskSpace',
      defaultMessage:
        'This computer is out of disk space, so the answer could not be saved. Free up space, then try again.',
    },
    sendErrorReasonModel: {
      id: 'chat.sendError.reasonModel',
      defaultMessage:
        'That model is not available (missing or unsupported). Pick another model in Settings → Models.',
    },
    sendErrorReasonNetwork: {
      id: 'chat.sendError.reasonNetwork',
      defaultMessage:
        'The connection dropped before the answer arrived. Check your network, then try again.',
    },
    sendErrorReasonOther: {
      id: 'chat.sendError.reasonOther',
      defaultMessage:
        'The request did not complete. Try again; if it keeps failing, check your model settings.',
    },
    sendErrorReasonRateLimit: {
      id: 'chat.sendError.reasonRateLimit',
      defaultMessage:
        'The model provider is rate limiting requests. Wait a moment, then try again.',
    },
    sendErrorReasonServer: {
      id: 'chat.sendError.reasonServer',
      defaultMessage: 'The model service is temporarily unavailable. Try again in a moment.',
    },
    sendErrorTitle: { id: 'chat.sendError.title', defaultMessage: "Couldn't send message" },
    notificationTaskCompleteTitle: {
      id: 'chat.notification.taskComplete.title',
      defaultMessage: 'Qem finished the task.',
    },
    notificationTaskFailedTitle: {
      id: 'chat.notification.taskFailed.title',
      defaultMessage: 'Qem stopped with an error.',
    },
  }),
  notificationTaskCompleteBodyWithDuration: defineMessage<{ duration: MessageValue }>({
    id: 'chat.notification.taskComplete.bodyWithDuration',
    defaultMessage: 'It ran for {duration}. Click here to bring Qem back into focus.',
  }),
  notificationTaskFailedBody: defineMessage<{ reason: MessageValue; duration: MessageValue }>({
    id: 'chat.notification.taskFailed.body',
    defaultMessage: '{reason} · after {duration}. Click here to see what happened.',
  }),
}
