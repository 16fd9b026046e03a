export interface SendOptions {
  whileDictating?: boolean
}

/** What the controls around the text box can do with it. The same while the composer lives. */
export interface TextBoxControls {
  getText: () => string
  setText: (text: string) => void
  /** Writes in the place of the selection, as if it were typed. */
  insert: (text: string) => void
  focus: () => void
  /** As Enter does, which waits for dictation unless it was the dictation that asked. */
  send: (options?: SendOptions) => void
}
