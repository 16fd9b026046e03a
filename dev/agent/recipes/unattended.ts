import type { Recipe } from '../../../protocol/records/recipes'
import { toWireExtension } from '../extensions/entries'
import { configuration } from '../state/configuration'
import { fillIn } from '../turns/play'
import { readRecipeFile } from './library'

// Recipes that run without asking for their parameters: on a schedule, or as a slash command.

/** The text that starts the recipe, with the defaults of its parameters. */
export function promptOf({ parameters, prompt, instructions, title }: Recipe): string {
  const defaults = parameters?.map(({ key, default: value }) => [key, value ?? '']) ?? []
  return fillIn(prompt ?? instructions ?? title, { values: Object.fromEntries(defaults) })
}

/** The prompt and extensions behind a slash command, such as `/tidy`, if it belongs to a recipe. */
export function findCommand(said: string) {
  const path = /^\/\S+$/.test(said) && configuration.read().slash_commands[said.slice(1)]
  if (!path) return undefined
  const recipe = readRecipeFile(path)
  return { prompt: promptOf(recipe), extensions: recipe.extensions?.map(toWireExtension) }
}
