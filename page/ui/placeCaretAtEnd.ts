/** For a text box that opens with text in it: browsers put the caret before the text. */
export const placeCaretAtEnd = (box: HTMLTextAreaElement | null): void =>
  box?.setSelectionRange(box.value.length, box.value.length)
