/** Held by the window that has the focus while it shows a conversation of the team chat. */
const lockOf = (conversation: string) => `qem.im.focused.${conversation}`

let open = ''
let release = () => {}

function update() {
  release()
  if (!open || !document.hasFocus()) return
  const isLeft = new Promise<void>((resolve) => {
    release = resolve
  })
  navigator.locks.request(lockOf(open), { mode: 'shared' }, () => isLeft).catch(() => {})
}
window.addEventListener('focus', update)
window.addEventListener('blur', update)

/** The conversation that this window's team chat shows; empty for none. */
export const openColabConversation = {
  get: () => open,
  set(conversation: string) {
    open = conversation
    update()
  },
}

/** True for a conversation that the user looks at, whichever window shows it. */
export async function isConversationFocused(conversation: string): Promise<boolean> {
  if (conversation === open && document.hasFocus()) return true
  const { held = [] } = await navigator.locks.query()
  return held.some(({ name }) => name === lockOf(conversation))
}
