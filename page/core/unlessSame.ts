/** Returns the old object when the new one has the same content, which saves a render. */
export const unlessSame = <Value>(before: Value, after: Value): Value =>
  JSON.stringify(before) === JSON.stringify(after) ? before : after
