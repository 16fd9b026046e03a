import type { RefObject } from 'react'

interface Props {
  ref: RefObject<HTMLInputElement | null>
  onPick: (files: File[]) => void
}

/** Has no look of its own: a click on it by code opens the system's choice of files. */
export const FileInput = ({ ref, onPick }: Props) => (
  <input
    ref={ref}
    type="file"
    multiple
    hidden
    onChange={({ target }) => {
      onPick([...(target.files ?? [])])
      // Or the same file couldn't be chosen again.
      target.value = ''
    }}
  />
)
