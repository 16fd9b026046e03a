const minLength = 8
const endOfSentence = /[\s，。！？；：、,.!?;:]$/

/** Halves text that an input method or speech recogniser has delivered twice in one piece. */
export function collapseDoubledText(text: string): string {
  const half = text.slice(0, text.length / 2)
  const isDoubled = text.length >= minLength && half + half === text
  return isDoubled && !endOfSentence.test(half) ? half : text
}
