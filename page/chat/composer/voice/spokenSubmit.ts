/** Noises, which speech recognisers describe in brackets, such as "(coughs)". */
const noises = /\([^)]*\)/g
const submitCommand = /\bsubmit[\s.,!?;"'“”‘’]*$/i

/** Splits a transcript into its text and whether it ends with the spoken command "submit". */
export function readTranscript(transcript: string) {
  const words = transcript.replace(noises, '').trim()
  const text = words.replace(submitCommand, '').trim()
  return { text, isSubmitted: text !== words }
}
