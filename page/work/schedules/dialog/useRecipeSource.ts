import { useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import type { Recipe, SavedRecipe } from '../../../../protocol/records/recipes'
import { createNewest } from '../../../core/createNewest'
import { getErrorMessage } from '../../../core/errors'
import { parseRecipeDeeplink } from '../../../core/recipes/recipeLinks'
import { parseRecipe } from '../../../core/recipes/recipes'
import { scheduleModalMessages as messages } from './messages'

export type SourceKind = 'file' | 'deeplink' | 'saved'

/** A path or a link, and the recipe that was found there. */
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

/** A schedule's name, made of the recipe's title. */
const slugifyScheduleName = (title: string): string =>
  title
    .toLowerCase()
    .replace(/[^\p{L}\p{M}\p{N}-]/gu, '-')
    .replace(/-+/g, '-')

/** Where the recipe of a new schedule comes from. Each kind of source keeps what was found there. */
export function useRecipeSource(initialLink: string, onName: (name: string) => void) {
  const { formatMessage } = useIntl()
  const [source, setSource] = useState<RecipeSource>({
    kind: initialLink ? 'deeplink' : 'file',
    file: { text: '' },
    deeplink: { text: initialLink },
  })
  const [startReading] = useState(createNewest)

  const setError = (error?: string) => setSource((current) => ({ ...current, error }))

  /** Answers whether this is still the user's latest change: recipes read for earlier ones are stale. */
  function change(changes: Partial<RecipeSource>): () => boolean {
    setSource((current) => ({ ...current, error: undefined, ...changes }))
    return startReading()
  }

  function take(kind: 'file' | 'deeplink', text: string, recipe: Recipe) {
    setSource((current) => ({ ...current, [kind]: { text, recipe } }))
    if (recipe.title) onName(slugifyScheduleName(recipe.title))
  }

  async function readLink(text: string) {
    const isNewest = change({ deeplink: { text } })
    if (!text.trim()) return
    const recipe = await parseRecipeDeeplink(text)
    if (!isNewest()) return
    if (recipe) take('deeplink', text, recipe)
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
      if (isNewest()) take('file', filePath, recipe)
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
    const title = kind === 'saved' ? undefined : source[kind].recipe?.title
    if (title) onName(slugifyScheduleName(title))
    // It may not have been read before another source was chosen, or tells again what is wrong.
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
