interface InterruptionMatch {
  matchedText: string
  /** False if the word may have another meaning in the message. */
  shouldInterrupt: boolean
}

/** Words that tell the agent to stop. The first match counts. */
const interruptKeywords = [
  { priority: 'high', words: ['stop', 'halt', 'cease', 'quit', 'end', 'abort', 'cancel'] },
  { priority: 'high', words: ['wait', 'hold', 'pause', 'hold on', 'wait up', 'hold up'] },
  { priority: 'medium', words: ['no', 'nope', 'nah', 'wrong', 'incorrect', 'not right'] },
  {
    priority: 'medium',
    words: ['actually', 'instead', 'rather', 'better idea', 'change of plans'],
  },
  {
    priority: 'medium',
    words: ['nevermind', 'never mind', 'forget it', 'ignore that', 'disregard'],
  },
].flatMap(({ priority, words }) => words.map((word) => ({ word, isUrgent: priority === 'high' })))

/** Up to this length in characters, keywords count anywhere in a message, not only at its start. */
const shortMessageLength = 20

/** Finds the word with which a message tells the agent to stop. */
export function detectInterruption(message: string): InterruptionMatch | undefined {
  const text = message.trim().toLowerCase()
  const whole = interruptKeywords.find(({ word }) => text === word)
  const first =
    whole ??
    interruptKeywords.find(({ word }) => text.startsWith(`${word} `) || text.startsWith(`${word},`))
  if (first) return { matchedText: first.word, shouldInterrupt: true }

  if (text.length > shortMessageLength) return undefined
  // Whole words only: "Send it now" contains "end", but doesn't mean it.
  const within = interruptKeywords.find(({ word }) => new RegExp(`\\b${word}\\b`).test(text))
  return within && { matchedText: within.word, shouldInterrupt: within.isUrgent }
}
