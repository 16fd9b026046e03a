/*
 * Narrows and orders a provider list without changing the one passed in, since filter makes a new
 * array before sort runs.
 */
import type { ProviderRecord } from '../../core/providers/providerRecord'

/** Filters by the search text and sorts by name, configured providers first. */
export function arrangeProviders(
  providers: readonly ProviderRecord[],
  query: string,
): ProviderRecord[] {
  // An empty or blank query becomes '', which every text includes, so all providers stay.
  const wanted = query.trim().toLowerCase()
  return providers
    .filter(({ metadata: { display_name, description } }) =>
      [display_name, description].some((text) => text.toLowerCase().includes(wanted)),
    )
    .sort(
      (one, other) =>
        Number(other.is_configured) - Number(one.is_configured) ||
        one.metadata.display_name.localeCompare(other.metadata.display_name),
    )
}
