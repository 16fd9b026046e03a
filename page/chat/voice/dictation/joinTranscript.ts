/** Joins the earlier text, the final parts of a dictation and its unfinished part with blanks. */
export const joinTranscript = (base: string, finals: string, partial: string): string =>
  [base, finals, partial]
    .map((text) => text.trim())
    .filter(Boolean)
    .join(' ')

export const appendTranscript = (finals: string, final: string): string =>
  joinTranscript('', finals, final)
