import { basename } from 'node:path'
import {
  deleteRecipe,
  findRecipe,
  listRecipes,
  parseRecipe,
  recipeToYaml,
  saveRecipe,
} from '../recipes/library'
import { decodeRecipe, encodeRecipe } from '../recipes/links'
import { addSchedule, changeCron, listSchedules, removeSchedules } from '../schedules/schedules'
import { configuration } from '../state/configuration'
import type { Answers } from './answers'

type Names = Extract<keyof Answers, `recipes${string}`>

/**
 * Invisible or direction-changing characters, which can hide instructions from the reader but not
 * from the model.
 */
const hiddenText = /[\u{E0000}-\u{E007F}\u202A-\u202E\u2066-\u2069]/u

function setSlashCommand(path: string, command?: string | null): void {
  configuration.change(({ slash_commands: commands }) => {
    if (command && command in commands && commands[command] !== path) {
      throw new Error(`/${command} belongs to another recipe`)
    }
    for (const [name, owner] of Object.entries(commands)) if (owner === path) delete commands[name]
    if (command) commands[command] = path
  })
}

function setSchedule(path: string, cron?: string | null): void {
  const known = listSchedules().find(({ source }) => source === path)
  if (!cron) removeSchedules(({ source }) => source === path)
  else if (known) changeCron(known.id, cron)
  else addSchedule(basename(path).replace(/\.ya?ml$/, ''), cron, () => path)
}

export const recipeAnswers: Pick<Answers, Names> = {
  recipesEncode: ({ recipe }) => ({ deeplink: encodeRecipe(recipe) }),
  recipesDecode: ({ deeplink }) => ({ recipe: decodeRecipe(deeplink) }),
  recipesScan: ({ recipe }) => ({ has_security_warnings: hiddenText.test(JSON.stringify(recipe)) }),
  recipesList: () => {
    const schedules = listSchedules()
    const commands = Object.entries(configuration.read().slash_commands)
    return {
      recipes: listRecipes().map(({ id, path, recipe, lastModified }) => ({
        id,
        recipe,
        file_path: path,
        last_modified: lastModified,
        schedule_cron: schedules.find(({ source }) => source === path)?.cron,
        slash_command: commands.find(([, owner]) => owner === path)?.[0],
      })),
    }
  },
  recipesDelete: ({ id }) => {
    const { path } = findRecipe(id)
    setSchedule(path)
    setSlashCommand(path)
    deleteRecipe(id)
  },
  recipesSchedule: ({ id, cron_schedule }) => setSchedule(findRecipe(id).path, cron_schedule),
  recipesSlashCommand: ({ id, slash_command }) =>
    setSlashCommand(findRecipe(id).path, slash_command),
  recipesSave: ({ recipe, id }) => {
    const saved = saveRecipe(recipe, id)
    return { id: saved.id, file_name: basename(saved.path), file_path: saved.path }
  },
  recipesParse: ({ content }) => ({ recipe: parseRecipe(content) }),
  recipesToYaml: ({ recipe }) => ({ yaml: recipeToYaml(recipe) }),
}
