/** Key for data that belongs to a message, such as its picture. */
export const messageKey = (conversation: string, seq: number) => `${conversation}:${seq}`
