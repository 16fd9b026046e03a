/** Whether a text holds more than blanks. */
export const isFilled = (text = ''): boolean => text.trim() !== ''
