/*
 * Provides the state of the model search: the typed text, the results and ways to search. Typing
 * changes the text at once but searches after a pause, while mounting and `searchAgain` search
 * immediately. All of them end in `search`, where an answer counts only if no newer search has
 * started.
 */
import { useEffect, useRef, useState } from 'react'
import { z } from 'zod'
import { createNewest } from '../../core/createNewest'
import { useStableCallback } from '../../core/hooks/useStableCallback'
import { tyvAddresses } from './addresses'
import { fetchJsonWithTimeout } from './fetchJson'

const typingPauseMs = 300
const mostResults = 30

const texts = z.array(z.string()).catch([])
const countable = z.union([z.string(), z.number()]).optional().catch(undefined)

const indexModel = z.object({
  name: z.string(),
  /** The name under which the service downloads the model. */
  pull: z.string(),
  /** `kestro` for the maker's own models. */
  source: z.string().optional().catch(undefined),
  sizes: texts,
  caps: texts,
  pulls: countable,
  desc: z.string().optional().catch(undefined),
  tags: countable,
})

export type TyvIndexModel = z.infer<typeof indexModel>

/**
 * The entries stay unchecked here, so that one malformed entry is dropped later instead of failing
 * the whole answer.
 */
const searchAnswer = z.object({ models: z.array(z.unknown()).catch([]) })

/** Searches the maker's model index. Leaves out entries without a valid download name. */
async function searchTyvModels(text: string): Promise<TyvIndexModel[]> {
  const url = new URL(tyvAddresses().models)
  url.searchParams.set('gguf', '1')
  url.searchParams.set('limit', String(mostResults))
  if (text.trim()) url.searchParams.set('keyword', text.trim())
  const { models } = searchAnswer.parse(await fetchJsonWithTimeout(url.href, 15_000))
  // An invalid entry has no data and becomes an empty array, which flatMap removes. The slice
  // keeps the limit even if the index sends more.
  return models.flatMap((model) => indexModel.safeParse(model).data ?? []).slice(0, mostResults)
}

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
  // Passed as an initializer, so it runs once and all searches of this component share one
  // sequence.
  const [startSearch] = useState(createNewest)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const search = useStableCallback(async (text: string) => {
    const isNewest = startSearch()
    // Keeps the previous models on show until the new answer arrives.
    setResults(({ models }) => ({ models, isSearching: true, hasFailed: false }))
    // Undefined marks a failure, as an empty array is a valid answer without matches.
    const models = await searchTyvModels(text).catch(() => undefined)
    // A slow answer for "qw" must not replace the results for "qwen".
    if (isNewest()) setResults({ models: models ?? [], isSearching: false, hasFailed: !models })
  })

  useEffect(() => {
    void search('')
    return () => clearTimeout(timer.current)
  }, [search])

  function changeText(text: string) {
    setText(text)
    // Each change restarts the pause: "q" and "qw" typed within 300 ms lead to one search, for
    // "qw".
    clearTimeout(timer.current)
    timer.current = setTimeout(() => search(text), typingPauseMs)
  }

  // Searches for the text as it stands now, even if it was typed a moment ago.
  return { text, changeText, ...results, searchAgain: () => search(text) }
}
