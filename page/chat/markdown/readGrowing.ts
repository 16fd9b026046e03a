interface Reader<Result> {
  /** Each text starts with the previous one. */
  read(text: string): Result
}

/** Applies an incremental reader to a text that streams in. A different text gets a new reader. */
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
