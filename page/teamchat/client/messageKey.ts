/** What belongs to a message is kept under this key. */
export const messageKey = (conversation: string, seq: number) => `${conversation}:${seq}`
