/**
 * Removes the country code of China, blanks and dashes, which people type, and the invisible marks
 * that address books copy along.
 */
export const normalizeMobileNumber = (typed: string): string =>
  typed.replace(/[\s\p{P}\p{Cf}]/gu, '').replace(/^(?:\+|00)?86(?=1\d{10}$)/, '')

export const isMobileNumber = (phone: string): boolean => /^1[3-9]\d{9}$/.test(phone)
