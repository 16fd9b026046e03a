import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { readDefaultModel } from '../../core/providers/models'
import { getProviderMetadata } from '../../core/providers/providers'
import { showErrorToast } from '../../ui/toasts/showToast'
import { useModelAndProvider } from '../currentModel/ModelAndProviderProvider'
import { modelAndProviderContextMessages as messages } from '../currentModel/messages'

interface Names {
  model: string
  provider: string
}

/** Display names of the current model and provider; undefined until loaded. */
export function useCurrentModelNames(): Names | undefined {
  const { formatMessage } = useIntl()
  const { currentModel, currentProvider, ...context } = useModelAndProvider()
  const { getCurrentModelDisplayName, getCurrentProviderDisplayName } = context
  const [names, setNames] = useState<Names>()

  useEffect(() => {
    let isWanted = true

    async function findProviderName(): Promise<string> {
      const name = await getCurrentProviderDisplayName()
      const providerId = name ? null : (await readDefaultModel()).providerId
      if (!providerId) return name
      try {
        return (await getProviderMetadata(providerId)).display_name
      } catch {
        if (isWanted)
          showErrorToast({
            title: formatMessage(messages.unknownProviderTitle),
            msg: formatMessage(messages.unknownProviderMsg),
          })
        return providerId
      }
    }

    async function load() {
      const model = await getCurrentModelDisplayName()
      const provider = await findProviderName().catch((error) => {
        console.error('Error loading model data:', error)
        return ''
      })
      if (isWanted) setNames({ model, provider })
    }

    void load()
    return () => {
      isWanted = false
    }
  }, [currentModel, currentProvider, getCurrentModelDisplayName, getCurrentProviderDisplayName])

  return names
}
