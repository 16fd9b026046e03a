import { useEffect, useRef, useState } from 'react'
import { findContextLimit } from './findContextLimit'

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
