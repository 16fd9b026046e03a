/*
 * Keeps one request in state, and an effect loads whatever it asks for. A list ends up in the
 * returned entries, while the details of one entry go to the caller through onSelect and aren't
 * kept here. A failure becomes the error text and leaves the entries as they were.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import type {
  ProviderCatalogEntry,
  ProviderCatalogTemplate,
} from '../../../protocol/records/providerCatalog'
import { getErrorMessage } from '../../core/errors'
import {
  getProviderCatalogTemplate,
  listProviderCatalog,
} from '../../core/providers/customProviders'

/**
 * The current request: the list for an API format or, with `providerId`, the details of one entry.
 */
interface CatalogueRequest {
  format: string
  providerId?: string
}

/** Loads the backend's catalogue of known model services. Stale answers are dropped. */
export function useCatalogue(onSelect: (template: ProviderCatalogTemplate) => void) {
  const [request, setRequest] = useState<CatalogueRequest>({ format: 'openai' })
  const [entries, setEntries] = useState<readonly ProviderCatalogEntry[]>([])
  const [isLoading, setIsLoading] = useState(true)
  const [error, setError] = useState<string>()
  // Lets the effect call the latest onSelect without depending on it, so a callback made anew on
  // each render doesn't load again.
  const select = useEffectEvent(onSelect)

  useEffect(() => {
    const { format, providerId } = request
    let isNewest = true
    async function load() {
      setIsLoading(true)
      setError(undefined)
      try {
        if (providerId) {
          const template = await getProviderCatalogTemplate(providerId)
          if (isNewest) select(template)
        } else {
          const listed = await listProviderCatalog(format)
          if (isNewest) setEntries(listed)
        }
      } catch (error) {
        if (isNewest) setError(getErrorMessage(error, 'Unknown error'))
      }
      if (isNewest) setIsLoading(false)
    }
    void load()
    return () => {
      isNewest = false
    }
  }, [request])

  return {
    format: request.format,
    entries,
    isLoading,
    error,
    showFormat: (format: string) => setRequest({ format }),
    // Keeps the format, so the list stays as it is. The new object starts a load even when the
    // same entry is chosen twice.
    choose: (providerId: string) => setRequest({ ...request, providerId }),
  }
}
