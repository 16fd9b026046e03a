import { useEffect } from 'react'

const titleBarHeight = 48

const controls = [
  'input',
  'textarea',
  'select',
  'button',
  'a[href]',
  '[contenteditable="true"]',
  '[role="menuitem"]',
  '[data-no-titlebar-zoom]',
].join()

function handleTitleBarDoubleClick({ clientY, target }: MouseEvent) {
  if (clientY > titleBarHeight) return
  if (target instanceof Element && target.closest(controls)) return
  void hostBridge.toggleZoom()
}

/** Double-clicking the top of the page zooms the window, as its frame has no title bar. */
export function useTitleBarZoom() {
  useEffect(() => {
    document.addEventListener('dblclick', handleTitleBarDoubleClick)
    return () => document.removeEventListener('dblclick', handleTitleBarDoubleClick)
  }, [])
}
