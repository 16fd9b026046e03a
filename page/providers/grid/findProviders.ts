/*
 * Filters by name or description, ignoring case, and sorts the result. The filter makes a new
 * array, so sorting leaves the caller's list alone.
 */
import type { ProviderRecord } from '../../core/providers/providerRecord'

/** What a search finds, the configured providers first, each group by name. */
export function findProviders(
  providers: readonly ProviderRecord[],
  query: string,
): ProviderRecord[] {
  // A blank query finds every provider.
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
