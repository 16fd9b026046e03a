const mentions = /^(?:@[^\s#:：,，]+[\s:：,，]*)+/
const hashTag = /^#([\u4E00-\u9FA5A-Za-z0-9]{1,12})\s*/

/** Splits a task into hashtag and text. Drops leading mentions and technical data after `###`. */
export function parseTaskContent(content: string): { tag: string; text: string } {
  const called = content.trim().replace(mentions, '')
  const [whole = '', tag = ''] = hashTag.exec(called) ?? []
  const rest = called.slice(whole.length)
  const end = rest.indexOf('###', 1)
  return { tag, text: (end < 0 ? rest : rest.slice(0, end)).trim() }
}
