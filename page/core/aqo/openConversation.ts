/** Name of the lock that a focused window holds for the conversation it shows. */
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

/** Id of the conversation that this window's team chat shows; empty for none. */
export const openColabConversation = {
  get: () => open,
  set(conversation: string) {
    open = conversation
    update()
  },
}

/** Whether a focused window, this one or another, shows the conversation. */
export async function isConversationFocused(conversation: string): Promise<boolean> {
  if (conversation === open && document.hasFocus()) return true
  const { held = [] } = await navigator.locks.query()
  return held.some(({ name }) => name === lockOf(conversation))
}
