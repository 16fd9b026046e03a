import { useEffect, useRef, useState } from 'react'
import { getCanonicalModelInfo } from '../../../core/providers/models'
import { getPredefinedModels } from '../../../core/providers/predefinedModels'
import { getProvider } from '../../../core/providers/providers'

/** Assumed context size in tokens for models whose size is unknown. */
export const defaultContextLimit = 128_000

/** Context size of a model in tokens; undefined when unknown. */
async function findContextLimit(provider: string, model: string): Promise<number | undefined> {
  const predefined = getPredefinedModels().find(({ name }) => name === model)
  if (predefined?.context_limit) return predefined.context_limit
  const canonical = await getCanonicalModelInfo(provider, model)
  if (canonical?.contextLimit) return canonical.contextLimit
  const { metadata } = await getProvider(provider)
  return metadata.known_models.find(({ name }) => name === model)?.context_limit
}

interface Options {
  sessionId: string | null
  model?: string
  provider?: string
  /** Context size that the agent reported with its last reply. */
  reportedLimit?: number
}

/** The model's context size in tokens: the one the agent reports, until another model is chosen. */
export function useContextLimit({
  sessionId,
  model,
  provider,
  reportedLimit,
}: Options): number | undefined {
  const [limit, setLimit] = useState<number>()
  const isReported = useRef(false)

  useEffect(() => {
    isReported.current = false
    if (!model || !provider) return
    let isCurrent = true
    findContextLimit(provider, model)
      .catch((error) => console.error('Error loading providers or token limit:', error))
      .then((found) => {
        if (!isCurrent || isReported.current) return
        if (found) setLimit(found)
        else if (!sessionId) setLimit(undefined)
      })
    return () => {
      isCurrent = false
    }
  }, [sessionId, model, provider])

  useEffect(() => {
    if (!reportedLimit) return
    isReported.current = true
    setLimit(reportedLimit)
  }, [reportedLimit])
  return limit
}
