/** Makes screen readers say a text after their current sentence. */
export const announce = (text: string): void => document.ariaNotify?.(text)
