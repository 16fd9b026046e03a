/** What the number fields accept, and the size of their steps. */
export const voiceLimits = {
  ttsSpeed: { min: 0.2, max: 2, step: 0.02 },
  ttsTrimLeadingMs: { min: 0, max: 2000, step: 20 },
}
