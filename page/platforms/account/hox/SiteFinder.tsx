/*
 * Lets the user search for Hox sites and pick one. `search` asks the host and stores the
 * candidates, which appear as buttons with their latency. A pick only hands the address to
 * `onPick`; connecting is left to the parent.
 */
import { LoaderCircle, Radar } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { HoxDiscovery } from '../../../../bridge/records/hox'
import { Button } from '../../../ui/Button'
import { hoxAccountMessages as messages } from './messages'

/** Searches the network for sites and passes on the one that the user picks. */
export function SiteFinder({ onPick }: { onPick: (url: string) => void }) {
  const { formatMessage } = useIntl()
  const [isSearching, setIsSearching] = useState(false)
  // Undefined before and during a search, when no result line is shown. An empty list means that a
  // search has ended without finding a site, which the user is told.
  const [found, setFound] = useState<HoxDiscovery['candidates']>()

  async function search() {
    setIsSearching(true)
    // Removes the previous results, so that they can't be picked during the new search.
    setFound(undefined)
    // A failed search counts as one without results. Catching it here also ensures that the button
    // is enabled again below.
    const { candidates } = await hostBridge.hoxDiscover().catch(() => ({ candidates: [] }))
    setFound(candidates)
    setIsSearching(false)
  }

  return (
    <div className="flex flex-col items-start gap-2">
      <Button
        variant="outline"
        size="sm"
        data-testid="hox-discover"
        disabled={isSearching}
        onClick={search}
      >
        {isSearching ? <LoaderCircle className="animate-spin" /> : <Radar />}
        {formatMessage(isSearching ? messages.discovering : messages.discover)}
      </Button>
      {found && (
        <p role="status" className="text-text-quiet text-xs">
          {found.length > 0
            ? formatMessage(messages.discoverFound, { count: found.length })
            : formatMessage(messages.discoverEmpty)}
        </p>
      )}
      {found && found.length > 0 && (
        <ul className="flex flex-wrap gap-2">
          {found.map(({ qemBase, latencyMs }) => (
            <li key={qemBase}>
              <Button variant="secondary" size="xs" onClick={() => onPick(qemBase)}>
                {qemBase}
                <span className="text-text-quiet">{latencyMs}ms</span>
              </Button>
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}
