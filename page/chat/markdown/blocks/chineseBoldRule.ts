import type { MarkdownIt } from 'markdown-it'

const letter = /[\p{scx=Han}\p{scx=Hiragana}\p{scx=Katakana}\p{scx=Hangul}]/u

/**
 * Lets "**" and "~~" begin and end between punctuation and a Chinese, Japanese or Korean letter, as
 * in "**重要：**请". Standard Markdown expects a blank there, which these languages don't write. A
 * single "*" stays as it is, since it often multiplies, as in "单价（元）*数量（件）*折扣".
 */
export function chineseBoldRule(parser: MarkdownIt) {
  parser.inline.State = class extends parser.inline.State {
    override scanDelims(start: number, canSplitWord: boolean) {
      const found = super.scanDelims(start, canSplitWord)
      const end = start + found.length
      if (!canSplitWord || found.length < 2 || end >= this.posMax) return found
      const [before = ' ', after = ' '] = [this.src[start - 1], this.src[end]]
      return {
        ...found,
        can_open: found.can_open || (letter.test(before) && after.trim() !== ''),
        can_close: found.can_close || (letter.test(after) && before.trim() !== ''),
      }
    }
  }
}
