/** Field in which the user is composing a word with an input method. */
let place: Node | undefined
const noteStart = ({ target }: Event) => {
  place = target instanceof Node ? target : undefined
}
const noteEnd = () => {
  place = undefined
}
window.addEventListener('compositionstart', noteStart, true)
window.addEventListener('compositionend', noteEnd, true)

/** Waits until the user has composed the current word, since a change of the text would break it off. */
export async function untilComposed(): Promise<void> {
  if (!place?.isConnected) return
  await new Promise((resolve) => window.addEventListener('compositionend', resolve, { once: true }))
}
