import { useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import type { Recipe, SavedRecipe } from '../../../../protocol/records/recipes'
import { createNewest } from '../../../core/createNewest'
import { getErrorMessage } from '../../../core/errors'
import { parseRecipeDeeplink } from '../../../core/recipes/recipeLinks'
import { parseRecipe } from '../../../core/recipes/recipes'
import { scheduleModalMessages as messages } from './messages'

export type SourceKind = 'file' | 'deeplink' | 'saved'

/** File path or link, with the recipe read from it. */
interface ReadSource {
  text: string
  recipe?: Recipe
}

interface RecipeSource {
  kind: SourceKind
  file: ReadSource
  deeplink: ReadSource
  saved?: SavedRecipe
  error?: string
}

/**
 * The recipe of a new schedule, from a file, a link or the library. Each tab keeps its own.
 * `onTitle` is called for each recipe read that has a title.
 */
export function useRecipeSource(initialLink: string, onTitle: () => void) {
  const { formatMessage } = useIntl()
  const [source, setSource] = useState<RecipeSource>({
    kind: initialLink ? 'deeplink' : 'file',
    file: { text: '' },
    deeplink: { text: initialLink },
  })
  const [startReading] = useState(createNewest)

  const setError = (error?: string) => setSource((current) => ({ ...current, error }))

  /** Returns whether this is still the latest change: recipes read for earlier ones are stale. */
  function change(changes: Partial<RecipeSource>): () => boolean {
    setSource((current) => ({ ...current, error: undefined, ...changes }))
    return startReading()
  }

  function acceptRecipe(kind: 'file' | 'deeplink', text: string, recipe: Recipe) {
    setSource((current) => ({ ...current, [kind]: { text, recipe } }))
    if (recipe.title) onTitle()
  }

  async function readLink(text: string) {
    const isNewest = change({ deeplink: { text } })
    if (!text.trim()) return
    const recipe = await parseRecipeDeeplink(text)
    if (!isNewest()) return
    if (recipe) acceptRecipe('deeplink', text, recipe)
    else setError(formatMessage(messages.invalidDeepLink))
  }

  async function chooseFile() {
    const chosen = await hostBridge.selectRecipeFile()
    if (!chosen) return
    const { filePath, file, error, found } = chosen
    if (!/\.ya?ml$/.test(filePath)) {
      setError(formatMessage(messages.invalidFileType))
      return
    }
    const isNewest = change({ file: { text: filePath } })
    if (error || !found) {
      setError(formatMessage(messages.failedReadFile))
      return
    }
    try {
      const recipe = await parseRecipe(file)
      if (isNewest()) acceptRecipe('file', filePath, recipe)
    } catch (error) {
      if (isNewest()) setError(getErrorMessage(error))
    }
  }

  function chooseSaved(saved: SavedRecipe) {
    change({ saved: saved.schedule_cron ? undefined : saved })
    if (saved.schedule_cron) setError(formatMessage(messages.recipeAlreadyScheduled))
  }

  function setKind(kind: SourceKind) {
    change({ kind })
    // Reads the link again if switching sources had interrupted that, or to show its error again.
    if (kind === 'deeplink' && !source.deeplink.recipe) void readLink(source.deeplink.text)
  }

  const readInitialLink = useEffectEvent(() => initialLink && readLink(initialLink))
  useEffect(() => void readInitialLink(), [])

  return {
    source,
    setKind,
    readLink,
    chooseFile,
    chooseSaved,
    setError,
  }
}
