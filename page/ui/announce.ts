/** Has screen readers say what others see happen, once they have finished their sentence. */
export const announce = (text: string): void => document.ariaNotify?.(text)
