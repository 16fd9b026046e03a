const offers =
  /(需要我|要我|我可以|要不要我|是否).{0,8}(开始|执行|动手|继续|调整|修改|改|删|部署)|shall i|should i|do you want me to|would you like me to|want me to/i
const question = /[?？]/
const endOfOffer = /[?？:：]$/

/** Number of characters at the end of a reply that are searched for an offer. */
const lengthOfEnd = 300

/** Whether a reply ends with the offer to do something. */
export function isOffer(reply: string): boolean {
  const end = reply.trim().slice(-lengthOfEnd)
  const lines = end.split('\n').map((line) => line.trim())
  return (
    lines.some((line) => offers.test(line) && endOfOffer.test(line)) ||
    (offers.test(end) && question.test(end))
  )
}
