import type { UtteranceRules } from './utterances'

/** When speech begins and ends in a recording for the backend, which takes whole recordings. */
export const backendRules: UtteranceRules = {
  loudness: 0.015,
  framesToStart: 1,
  endSilenceMs: 800,
  maxMs: Number.POSITIVE_INFINITY,
  minMs: 0,
}

/** The same for the voice gateway, which takes short segments. */
export const gatewayRules: UtteranceRules = {
  loudness: 0.014,
  framesToStart: 2,
  endSilenceMs: 1100,
  maxMs: 15_000,
  minMs: 700,
}
