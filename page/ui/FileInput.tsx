import type { RefObject } from 'react'

interface Props {
  ref: RefObject<HTMLInputElement | null>
  onPick: (files: File[]) => void
}

/** Invisible file input. Calling `click()` on it opens the system's file dialog. */
export const FileInput = ({ ref, onPick }: Props) => (
  <input
    ref={ref}
    type="file"
    multiple
    hidden
    onChange={({ target }) => {
      onPick([...(target.files ?? [])])
      // Without this, choosing the same file again would fire no event.
      target.value = ''
    }}
  />
)
