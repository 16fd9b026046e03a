import { useEffect, useRef, useState } from 'react'
import { createNewest } from '../../core/createNewest'
import { useStableCallback } from '../../core/hooks/useStableCallback'
import { searchTyvModels, type TyvIndexModel } from './searchTyvModels'

const typingPauseMs = 300

interface Results {
  models: readonly TyvIndexModel[]
  isSearching: boolean
  hasFailed: boolean
}

/** Searches the model index with a debounce. An empty search lists all models. */
export function useModelSearch() {
  const [text, setText] = useState('')
  const [results, setResults] = useState<Results>({
    models: [],
    isSearching: true,
    hasFailed: false,
  })
  const [startSearch] = useState(createNewest)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const search = useStableCallback(async (text: string) => {
    const isNewest = startSearch()
    setResults(({ models }) => ({ models, isSearching: true, hasFailed: false }))
    const models = await searchTyvModels(text).catch(() => undefined)
    if (isNewest()) setResults({ models: models ?? [], isSearching: false, hasFailed: !models })
  })

  useEffect(() => {
    void search('')
    return () => clearTimeout(timer.current)
  }, [search])

  function changeText(text: string) {
    setText(text)
    clearTimeout(timer.current)
    timer.current = setTimeout(() => search(text), typingPauseMs)
  }

  return { text, changeText, ...results, searchAgain: () => search(text) }
}
