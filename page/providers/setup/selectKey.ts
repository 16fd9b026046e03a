/**
 * Selects the key in a form after a failure, so that the next one replaces it. In a masked field
 * nobody would notice that a pasted key was only added to the refused one.
 */
export function selectKey(form: Element | null): void {
  const key = form?.querySelector<HTMLInputElement>('[type=password]')
  const field = key ?? form?.querySelector('input')
  field?.focus()
  field?.select()
}
