/** Masks the user's platform tokens, since reports are sent to other people. */
export const maskAqoTokens = (text: string): string => text.replace(/aqo_[0-9a-f]+/g, 'aqo_***')
