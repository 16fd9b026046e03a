/**
 * Whether a click is the second one of a double click. Some people double-click everywhere; the
 * second click must not press what the first one has just brought under the pointer.
 */
export const isRepeatedClick = ({ detail }: { detail: number }) => detail > 1
