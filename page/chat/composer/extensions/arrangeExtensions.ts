import { foldCase } from '../../../ui/foldCase'
import type { ExtensionToggleItem } from './extensionToggleItem'

/** Extensions that match the search, enabled ones first, then by name. */
export function arrangeExtensions(
  extensions: readonly ExtensionToggleItem[],
  search: string,
): ExtensionToggleItem[] {
  const wanted = foldCase(search)
  return extensions
    .filter(({ name, description }) =>
      [name, description].some((text) => foldCase(text ?? '').includes(wanted)),
    )
    .sort((a, b) => Number(b.enabled) - Number(a.enabled) || a.name.localeCompare(b.name))
}
