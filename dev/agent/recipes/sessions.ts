/*
 * Turns a recipe into a session, taking the provider, model and extensions from the recipe where
 * it names them and from the current defaults otherwise.
 */
import { homedir } from 'node:os'
import type { Recipe } from '../../../protocol/records/recipes'
import { enabledExtensions } from '../extensions/configured'
import { toWireExtension } from '../extensions/entries'
import { createSession, type SessionRecord } from '../sessions/sessions'
import { defaultSettings } from '../sessions/settings'

/** Creates the session for a scheduled run of a recipe. */
export function startRecipeSession(recipe: Recipe, scheduleId: string): SessionRecord {
  const settings = defaultSettings()
  // The defaults are spread first so that the properties below override them. An empty extension
  // list in the recipe stays empty.
  return createSession({
    ...settings,
    providerId: recipe.settings?.qem_provider ?? settings.providerId,
    modelId: recipe.settings?.qem_model ?? settings.modelId,
    cwd: homedir(),
    title: recipe.title,
    type: 'scheduled',
    scheduleId,
    recipe,
    extensions: recipe.extensions?.map(toWireExtension) ?? enabledExtensions(),
  })
}
