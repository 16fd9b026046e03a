/*
 * Keeps the stored catalogue of server-side skills in state and lets the user refresh it. The
 * stored copy is read on mount and again whenever `isMarketOpen` changes, while a separate effect
 * updates the tools once per mount. `refresh` fetches a new catalogue, updates the tools and
 * reloads the installed skills, and reports the outcome as a toast.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { type AqoMarketCatalog, loadAqoMarketCatalog } from '../../core/aqo/marketCatalog'
import { aqoMarketErrorText } from '../../core/aqo/marketErrorText'
import { refreshAqoMarketCatalog } from '../../core/aqo/marketToken'
import { useConfig } from '../../core/config/ConfigProvider'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { skillsViewMessages as messages } from './messages'

interface Options {
  /** Reloads the catalogue when this changes, since the market dialog can update it. */
  isMarketOpen: boolean
  loadInstalled: () => Promise<void>
  updateTools: () => Promise<unknown>
}

/** The stored catalogue of skills on the Aqo platform. */
export function useAqoCatalog({ isMarketOpen, loadInstalled, updateTools }: Options) {
  const intl = useIntl()
  const { getExtensions } = useConfig()
  const [catalog, setCatalog] = useState<AqoMarketCatalog>()
  const [isRefreshing, setIsRefreshing] = useState(false)

  useEffect(() => {
    // Belongs to one run of the effect. It is also set when `isMarketOpen` changes, so a slow
    // earlier load can't overwrite the result of a later one.
    let isUnmounted = false
    loadAqoMarketCatalog().then((stored) => {
      if (!isUnmounted) setCatalog(stored)
    })
    return () => {
      isUnmounted = true
    }
  }, [isMarketOpen])

  // An effect event sees the functions of the latest render, so the effect below can keep an empty
  // dependency list and not run again when they change.
  const updateOnce = useEffectEvent(async (signal: AbortSignal) => {
    await getExtensions(true)
    // If the user leaves while the extensions are loading, the tools are not updated.
    if (!signal.aborted) await updateTools()
  })
  useEffect(() => {
    const page = new AbortController()
    updateOnce(page.signal).catch((error) => console.error('The tools were not updated:', error))
    return () => page.abort()
  }, [])

  async function refresh() {
    setIsRefreshing(true)
    // Started without waiting, so that the installed skills load alongside the catalogue. The
    // result is awaited at the end.
    const installed = loadInstalled()
    try {
      const refreshed = await refreshAqoMarketCatalog()
      // Without a result the shown catalogue stays and no toast appears.
      if (refreshed) {
        setCatalog(refreshed)
        // A failure here is swallowed, because the catalogue itself was refreshed and the success
        // toast should still appear.
        await updateTools().catch(() => {})
        showSuccessToast({
          title: intl.formatMessage(messages.refreshAqoCatalogDone),
          msg: String(refreshed.skills.length),
        })
      }
    } catch (error) {
      const title = intl.formatMessage(messages.refreshAqoCatalogFailed)
      showErrorToast({ title, msg: aqoMarketErrorText(error, intl) })
    }
    // Keeps `isRefreshing` set until the slower of the two loads is done.
    await installed
    setIsRefreshing(false)
  }

  return { catalog, isRefreshing, refresh }
}
