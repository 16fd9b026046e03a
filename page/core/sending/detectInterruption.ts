interface InterruptionMatch {
  matchedText: string
  /** Otherwise the word may stand there by chance. */
  shouldInterrupt: boolean
}

/** The words by which people tell somebody at work to stop. The first that fits counts. */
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

const longestAside = 20

/** Finds the word by which a message tells the agent to stop what it is doing. */
export function detectInterruption(message: string): InterruptionMatch | undefined {
  const text = message.trim().toLowerCase()
  const whole = interruptKeywords.find(({ word }) => text === word)
  const first =
    whole ??
    interruptKeywords.find(({ word }) => text.startsWith(`${word} `) || text.startsWith(`${word},`))
  if (first) return { matchedText: first.word, shouldInterrupt: true }

  if (text.length > longestAside) return undefined
  // Whole words only: "Send it now" is no wish to end anything.
  const within = interruptKeywords.find(({ word }) => new RegExp(`\\b${word}\\b`).test(text))
  return within && { matchedText: within.word, shouldInterrupt: within.isUrgent }
}
