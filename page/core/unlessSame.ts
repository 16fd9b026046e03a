/** The value from before when the new one says the same, so that nothing is drawn anew for it. */
export const unlessSame = <Value>(before: Value, after: Value): Value =>
  JSON.stringify(before) === JSON.stringify(after) ? before : after
