import { useEffect, useState } from 'react'
import { getModelReasoning } from '../../core/providers/models'

const typingPauseMs = 400

interface ReasoningQuestion {
  provider: string
  model: string
  /** What the list of models says about the model. */
  listed?: boolean
  /** Whether the user is typing the name, so that the request is debounced. */
  isTyped: boolean
}

/** Whether the model supports reasoning; null while unknown. */
export function useModelReasoning({ provider, model, listed, isTyped }: ReasoningQuestion) {
  const [answer, setAnswer] = useState<{ about: string; reasoning: boolean | null }>()
  const about = JSON.stringify([provider, model])
  const fallback = listed ?? null

  useEffect(() => {
    if (!provider || !model) return
    let isWanted = true
    const ask = async () => {
      const reasoning = await getModelReasoning(provider, model, fallback)
      if (isWanted) setAnswer({ about, reasoning })
    }
    const timer = setTimeout(ask, isTyped ? typingPauseMs : 0)
    return () => {
      isWanted = false
      clearTimeout(timer)
    }
  }, [about, provider, model, fallback, isTyped])

  return answer?.about === about ? answer.reasoning : fallback
}
