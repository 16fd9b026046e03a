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

/** What the user wants to see: the entries of a format, or one of them in full. */
interface Wish {
  format: string
  providerId?: string
}

/** The backend's catalogue of model services. A new wish overtakes the one that is still loading. */
export function useCatalogue(onSelect: (template: ProviderCatalogTemplate) => void) {
  const [wish, setWish] = useState<Wish>({ format: 'openai' })
  const [entries, setEntries] = useState<readonly ProviderCatalogEntry[]>([])
  const [isLoading, setIsLoading] = useState(true)
  const [error, setError] = useState<string>()
  const select = useEffectEvent(onSelect)

  useEffect(() => {
    const { format, providerId } = wish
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
  }, [wish])

  return {
    format: wish.format,
    entries,
    isLoading,
    error,
    showFormat: (format: string) => setWish({ format }),
    choose: (providerId: string) => setWish({ ...wish, providerId }),
  }
}
