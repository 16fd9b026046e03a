import type { KeyboardEvent } from 'react'

/** `keyCode` of a key that an input method has handled. */
const handledByInputMethod = 229

/**
 * Whether a key belongs to an input method, such as the Enter that accepts a suggestion. When it
 * accepts plain letters, the composition may be over by then, and only the `keyCode` tells.
 */
export const isComposingKey = ({ nativeEvent }: Pick<KeyboardEvent, 'nativeEvent'>): boolean =>
  nativeEvent.isComposing || nativeEvent.keyCode === handledByInputMethod
