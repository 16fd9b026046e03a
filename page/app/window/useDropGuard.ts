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

const guards: [name: string, guard: (event: Event) => void][] = [
  ['dragenter', refuseOutsideZones],
  ['dragleave', refuseOutsideZones],
  ['drop', refuseOutsideZones],
  ['dragover', refuse],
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
