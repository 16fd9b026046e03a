import { useCallback, useEffect, useRef, useState } from 'react'
import { searchTyvModels, type TyvIndexModel } from './modelIndex'

const typingPauseMs = 300

interface Results {
  models: readonly TyvIndexModel[]
  isSearching: boolean
  hasFailed: boolean
}

/** Searches the index for what is typed, and at first for everything. */
export function useModelSearch() {
  const [text, setText] = useState('')
  const [results, setResults] = useState<Results>({
    models: [],
    isSearching: true,
    hasFailed: false,
  })
  const newestSearch = useRef(0)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const search = useCallback(async (text: string) => {
    const turn = ++newestSearch.current
    setResults(({ models }) => ({ models, isSearching: true, hasFailed: false }))
    const models = await searchTyvModels(text).catch(() => undefined)
    if (turn !== newestSearch.current) return
    setResults({ models: models ?? [], isSearching: false, hasFailed: !models })
  }, [])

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
