import type { Input } from 'electron'
import type { HostChannel } from './hostChannel'

/** Reports keyboard, mouse and window events to the host process, as the real runtime does. */
export function reportInput(host: HostChannel): void {
  const inputOf = (event: KeyboardEvent): Input => ({
    type: event.type === 'keydown' ? 'keyDown' : 'keyUp',
    key: event.key,
    code: event.code,
    isAutoRepeat: event.repeat,
    isComposing: event.isComposing,
    shift: event.shiftKey,
    control: event.ctrlKey,
    alt: event.altKey,
    meta: event.metaKey,
    location: event.location,
    modifiers: [],
  })

  const afterPage = (event: KeyboardEvent) => {
    if (event.defaultPrevented) return
    if (host.ask({ type: 'accelerator', input: inputOf(event) })) event.preventDefault()
  }
  const beforePage = (event: KeyboardEvent) => {
    // Ignore events that scripts dispatch: only real key presses count.
    if (!event.isTrusted) return
    if (host.ask({ type: 'key', input: inputOf(event) })) {
      event.preventDefault()
      event.stopImmediatePropagation()
      return
    }
    const mayBeAccelerator =
      event.ctrlKey || event.altKey || event.metaKey || /^F\d/.test(event.key)
    if (event.type !== 'keydown' || !mayBeAccelerator) return
    // Added again for each key, so that it runs after all of the page's listeners.
    removeEventListener('keydown', afterPage)
    addEventListener('keydown', afterPage, { once: true })
  }
  addEventListener('keydown', beforePage, true)
  addEventListener('keyup', beforePage, true)

  addEventListener('mouseup', ({ button }) => {
    if (button === 3) host.tell({ type: 'back-button' })
  })

  addEventListener('contextmenu', (event) => {
    const target = event.target instanceof Element ? event.target : undefined
    const params = {
      x: event.clientX,
      y: event.clientY,
      linkURL: target?.closest('a')?.href ?? '',
      selectionText: String(getSelection() ?? ''),
      isEditable: Boolean(target?.closest('input, textarea, [contenteditable]')),
    }
    setTimeout(() => event.defaultPrevented || host.tell({ type: 'context-menu', params }))
  })

  const tellWindow = (focused?: boolean) =>
    host.tell({
      type: 'window',
      focused,
      bounds: { x: screenX, y: screenY, width: outerWidth, height: outerHeight },
      screen: { x: 0, y: 0, width: screen.width, height: screen.height },
      scaleFactor: devicePixelRatio,
    })
  addEventListener('resize', () => tellWindow())
  addEventListener('focus', () => tellWindow(true))
  addEventListener('blur', () => tellWindow(false))
  tellWindow()
}
