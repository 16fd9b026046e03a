import { useEffect, useState } from 'react'
import { getModelReasoning } from '../../core/providers/models'

const typingPauseMs = 400

interface ReasoningQuestion {
  provider: string
  model: string
  /** What the list of models says. */
  listed?: boolean
  /** The name is typed, so it may not be complete. */
  isTyped: boolean
}

/** Whether the chosen model can think before it answers; null while that isn't known. */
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
