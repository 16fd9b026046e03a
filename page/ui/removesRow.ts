const mark = 'data-removes-row'

/** Selector for buttons with the props below. */
export const rowRemoval = `[${mark}]`

/**
 * Props for a button that removes its row from a list. The next row's button then lies under the
 * pointer, so the second click of a double click does nothing. Whoever clicks on removes more rows.
 */
export const removesRow = (remove: () => void) => ({
  [mark]: true,
  onClick({ detail }: { detail: number }) {
    if (detail !== 2) remove()
  },
})
