export const headLength = 20
export const tailLength = 200

/** Number of messages in the middle that stay hidden until the user asks for them. */
export const countHidden = (count: number, showAll: boolean) =>
  showAll ? 0 : Math.max(0, count - headLength - tailLength)
