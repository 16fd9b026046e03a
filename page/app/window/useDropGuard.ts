import { useEffect } from 'react'

const isDropZone = ({ target }: Event) =>
  target instanceof Element && target.closest('[data-drop-zone="true"]') !== null

function refuse(event: Event) {
  event.preventDefault()
  event.stopPropagation()
}

const refuseOutsideZones = (event: Event) => {
  if (!isDropZone(event)) refuse(event)
}

/** Allows dragged text over text boxes only, where the browser inserts it by itself. */
function refuseAllButText(event: Event) {
  const transfer = event instanceof DragEvent ? event.dataTransfer : null
  const isForTextBox = event.target instanceof HTMLTextAreaElement && isDropZone(event)
  if (transfer?.types.includes('Files') || !isForTextBox) refuse(event)
  // Shows the "can't drop here" pointer.
  if (transfer && !isDropZone(event)) transfer.dropEffect = 'none'
}

const guards: [name: string, guard: (event: Event) => void][] = [
  ['dragenter', refuseOutsideZones],
  ['dragleave', refuseOutsideZones],
  ['drop', refuseOutsideZones],
  ['dragover', refuseAllButText],
]

/**
 * Blocks drops outside the drop zones: the browser would replace the page with the dropped file.
 */
export function useDropGuard() {
  useEffect(() => {
    for (const [name, guard] of guards) document.addEventListener(name, guard)
    return () => {
      for (const [name, guard] of guards) document.removeEventListener(name, guard)
    }
  }, [])
}
