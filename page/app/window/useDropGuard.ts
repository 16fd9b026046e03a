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

/** The browser puts dragged text into a text box, unless it is kept from that here. */
function refuseAllButText(event: Event) {
  const transfer = event instanceof DragEvent ? event.dataTransfer : null
  const isForTextBox = event.target instanceof HTMLTextAreaElement && isDropZone(event)
  if (transfer?.types.includes('Files') || !isForTextBox) refuse(event)
  // Makes the pointer say that nothing can be dropped here.
  if (transfer && !isDropZone(event)) transfer.dropEffect = 'none'
}

const guards: [name: string, guard: (event: Event) => void][] = [
  ['dragenter', refuseOutsideZones],
  ['dragleave', refuseOutsideZones],
  ['drop', refuseOutsideZones],
  ['dragover', refuseAllButText],
]

/** A file that is dropped beside the places made for it would replace the page. */
export function useDropGuard() {
  useEffect(() => {
    for (const [name, guard] of guards) document.addEventListener(name, guard)
    return () => {
      for (const [name, guard] of guards) document.removeEventListener(name, guard)
    }
  }, [])
}
