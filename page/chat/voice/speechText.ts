const defaultSpeed = 0.82
const longestChunk = 220
const shortestChunk = 60
const shortestSentence = 4
const longestRest = 180

/** No full stop: it also stands in numbers, file names and abbreviations. */
const terminators = '。！？!?；;…\n'
const sentencePattern = new RegExp(`[^${terminators}]+[${terminators}]*`, 'g')
const softBreaks = /[，,、 ]/g

/** How many characters are synthesised at a time: slower speech takes longer to arrive. */
export function computeTtsChunkSize(speed: unknown): number {
  const used = typeof speed === 'number' && speed > 0 ? speed : defaultSpeed
  const size = Math.round((longestChunk * used) / defaultSpeed)
  return Math.min(Math.max(size, shortestChunk), longestChunk)
}

/** Where to cut a text that has no end: after a break in its second half, else at its end. */
function findSoftCut(text: string): number {
  const lastBreak = [...text.matchAll(softBreaks)].at(-1)?.index ?? 0
  return lastBreak > text.length / 2 ? lastBreak + 1 : text.length
}

function hardSplitSpeechPiece(piece: string, size: number): string[] {
  const parts: string[] = []
  let rest = piece
  while (rest.length > size) {
    // An emoji's two halves stay together.
    const isInsideLetter = /[\uD800-\uDBFF]/.test(rest.charAt(size - 1))
    const cut = findSoftCut(rest.slice(0, isInsideLetter ? size - 1 : size))
    parts.push(rest.slice(0, cut))
    rest = rest.slice(cut)
  }
  return [...parts, rest]
}

/** Cuts a text into pieces to be spoken one after the other, at the ends of sentences if it can. */
export function splitSpeechText(text: string, size: number): string[] {
  const trimmed = text.trim()
  const sentences = trimmed.match(sentencePattern) ?? [trimmed]
  const chunks = ['']
  for (const sentence of sentences.map((part) => part.trim())) {
    const joined = `${chunks.at(-1)} ${sentence}`.trim()
    if (sentence.length > size) chunks.push(...hardSplitSpeechPiece(sentence, size), '')
    else if (joined.length > size) chunks.push(sentence)
    else chunks[chunks.length - 1] = joined
  }
  return chunks.map((chunk) => chunk.trim()).filter(Boolean)
}

/**
 * What can be spoken of a text that still grows. `consumed` tells how much of it that is; the rest
 * is to be passed again with what arrives next.
 */
export function extractSpeakableSentences(text: string): { sentences: string[]; consumed: number } {
  const sentences: string[] = []
  let consumed = 0
  let carried = ''
  let start = 0
  for (const [index, letter] of text.split('').entries()) {
    if (!terminators.includes(letter)) continue
    const candidate = `${carried} ${text.slice(start, index + 1)}`.trim()
    start = index + 1
    carried = candidate.length < shortestSentence ? candidate : ''
    if (carried || !candidate) continue
    sentences.push(candidate)
    consumed = start
  }
  const rest = text.slice(start)
  if (`${carried} ${rest}`.trim().length > longestRest) {
    const cut = findSoftCut(rest)
    sentences.push(`${carried} ${rest.slice(0, cut)}`.trim())
    consumed = start + cut
  }
  return { sentences, consumed }
}
