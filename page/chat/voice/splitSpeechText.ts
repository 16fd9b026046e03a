const defaultSpeed = 0.82
const maxChunkLength = 220
const minChunkLength = 60
const minSentenceLength = 4
const maxRestLength = 180

/** Characters that end a sentence. Not the full stop, as numbers and file names contain it too. */
const terminators = '。！？!?；;…\n'
const sentencePattern = new RegExp(`[^${terminators}]+[${terminators}]*`, 'g')
const softBreaks = /[，,、 ]/g

/** Characters per synthesis request: fewer for slower speech, which takes longer to arrive. */
export function computeTtsChunkSize(speed: unknown): number {
  const used = typeof speed === 'number' && speed > 0 ? speed : defaultSpeed
  const size = Math.round((maxChunkLength * used) / defaultSpeed)
  return Math.min(Math.max(size, minChunkLength), maxChunkLength)
}

/**
 * Index at which to cut a text without sentence ends: after its last comma or blank, if that is in
 * the second half, else at its end.
 */
function findSoftCut(text: string): number {
  const lastBreak = [...text.matchAll(softBreaks)].at(-1)?.index ?? 0
  return lastBreak > text.length / 2 ? lastBreak + 1 : text.length
}

function hardSplitSpeechPiece(piece: string, size: number): string[] {
  const parts: string[] = []
  let rest = piece
  while (rest.length > size) {
    // Keeps the two UTF-16 halves of an emoji together.
    const isInsideLetter = /[\uD800-\uDBFF]/.test(rest.charAt(size - 1))
    const cut = findSoftCut(rest.slice(0, isInsideLetter ? size - 1 : size))
    parts.push(rest.slice(0, cut))
    rest = rest.slice(cut)
  }
  return [...parts, rest]
}

/** Splits a text into parts of at most `size` characters, at the ends of sentences if possible. */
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
 * Finds the complete sentences in a text that is still growing. `consumed` is the length of the
 * text that they cover; pass the rest again together with what arrives next.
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
    carried = candidate.length < minSentenceLength ? candidate : ''
    if (carried || !candidate) continue
    sentences.push(candidate)
    consumed = start
  }
  const rest = text.slice(start)
  if (`${carried} ${rest}`.trim().length > maxRestLength) {
    const cut = findSoftCut(rest)
    sentences.push(`${carried} ${rest.slice(0, cut)}`.trim())
    consumed = start + cut
  }
  return { sentences, consumed }
}
