/** A report goes to others, a token is its owner's alone. */
export const maskAqoTokens = (text: string): string => text.replace(/aqo_[0-9a-f]+/g, 'aqo_***')
