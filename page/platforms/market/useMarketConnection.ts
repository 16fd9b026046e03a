/*
 * Runs the connection for the market and holds its progress, its result and the busy flag.
 * `connect` gives `setProgress` to `connectMarket` for live reports, then passes on the token,
 * publishes the connection and saves the catalog. The controller in `running` links an attempt to
 * the effect that aborts it.
 */
import { useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { saveAqoMarketCatalog } from '../../core/aqo/marketCatalog'
import { aqoMarketErrorText } from '../../core/aqo/marketErrorText'
import { keepPastedToken } from '../../core/aqo/marketToken'
import { withLabel } from '../../ui/joinTexts'
import type { MarketAccess } from './askMarket'
import { connectMarket, type MarketConnection, type MarketProgress } from './connectMarket'
import { aqoMarketMessages as messages } from './messages'

interface Options {
  /** Closing the market aborts a running connection, so that its reply is ignored. */
  isOpen: boolean
  onError: (error?: string) => void
  onConnected: () => void
}

export function useMarketConnection({ isOpen, onError, onConnected }: Options) {
  const intl = useIntl()
  const [progress, setProgress] = useState<MarketProgress>()
  const [connection, setConnection] = useState<MarketConnection>()
  const [isBusy, setIsBusy] = useState(false)
  const running = useRef<AbortController>(undefined)
  // The cleanup runs when `isOpen` turns false and on unmount. It reads the ref only then, so it
  // aborts the attempt started last.
  useEffect(() => (isOpen ? () => running.current?.abort() : undefined), [isOpen])

  async function connect(access: MarketAccess) {
    const controller = new AbortController()
    running.current = controller
    const { signal } = controller
    setIsBusy(true)
    onError(undefined)
    try {
      const connection = await connectMarket(access, intl, signal, setProgress)
      const { serverUrl, token } = access
      // Reached only once both calls have succeeded, so a refused token is not kept. With the
      // signed-in session there is no token and `undefined` goes in.
      keepPastedToken(token ? { serverUrl, token } : undefined)
      setConnection(connection)
      onConnected()
      // Comes last so that `onConnected` need not wait for the save; a failed save still reaches
      // `onError`.
      await saveAqoMarketCatalog(connection.catalog)
    } catch (error) {
      if (signal.aborted) return
      const reason = aqoMarketErrorText(error, intl)
      onError(withLabel(intl, intl.formatMessage(messages.fetchFailed), reason))
    }
    setIsBusy(false)
  }

  return { progress, connection, isBusy, connect }
}
