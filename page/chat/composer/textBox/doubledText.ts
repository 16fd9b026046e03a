const shortest = 8
const endOfSentence = /[\s，。！？；：、,.!?;:]$/

/** Some input methods and recognisers deliver a text twice in one piece. People who type do not. */
export function collapseDoubledText(text: string): string {
  const half = text.slice(0, text.length / 2)
  const isDoubled = text.length >= shortest && half + half === text
  return isDoubled && !endOfSentence.test(half) ? half : text
}
