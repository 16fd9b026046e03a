interface Reader<Result> {
  /** Is only ever given texts that start with the one before. */
  read(text: string): Result
}

/** Reads a text again and again while it grows. Any other text starts a new reader. */
export function readGrowing<Result>(createReader: () => Reader<Result>): (text: string) => Result {
  let reader = createReader()
  let last: { text: string; result: Result } | undefined
  return (text) => {
    if (last?.text === text) return last.result
    // Comparing whole strings is much faster than startsWith.
    if (last && text.slice(0, last.text.length) !== last.text) reader = createReader()
    last = { text, result: reader.read(text) }
    return last.result
  }
}
