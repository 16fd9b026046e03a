/** Settings that are stored encrypted instead of in `settings.json`. */
export const secretSettings = [
  ['externalQemd', 'secret'],
  ['kestroVoice', 'asrToken'],
  ['kestroVoice', 'asrAuthPassword'],
] as const
