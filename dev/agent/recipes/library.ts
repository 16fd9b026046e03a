/*
 * Keeps recipes as YAML files in one folder, with the file name as the id. Listing reads and
 * checks each file. Finding, overwriting and deleting go through that listing, so they reach only
 * files that hold a valid recipe.
 */
import { rmSync, statSync } from 'node:fs'
import { basename, join } from 'node:path'
import { parse, stringify } from 'yaml'
import { z } from 'zod'
import { type Recipe, recipe } from '../../../protocol/records/recipes'
import { namesIn, readText, slug, writeText } from '../state/files'
import { configFolder } from '../state/folders'

const folder = join(configFolder, 'recipes')

interface LibraryRecipe {
  /** File name in the recipes folder. */
  id: string
  path: string
  recipe: Recipe
  lastModified: string
}

/**
 * Malformed YAML throws from the parser itself; only a wrong shape gets the message below.
 */
export function parseRecipe(content: string): Recipe {
  const parsed = recipe.safeParse(parse(content))
  if (!parsed.success) throw new Error(`This is no recipe:\n${z.prettifyError(parsed.error)}`)
  return parsed.data
}

export const recipeToYaml = (recipe: Recipe): string => stringify(recipe)

export function readRecipeFile(path: string): Recipe {
  const content = readText(path)
  if (content === undefined) throw new Error(`There is no recipe file ${path}`)
  return parseRecipe(content)
}

export function listRecipes(): LibraryRecipe[] {
  return recipeFiles().flatMap((id) => {
    const path = join(folder, id)
    // A file that is invalid, or was deleted since the folder was read, must not hide the others.
    try {
      const lastModified = statSync(path).mtime.toISOString()
      return [{ id, path, recipe: readRecipeFile(path), lastModified }]
    } catch (error) {
      console.error(`${path} is left out of the library:`, error)
      return []
    }
  })
}

const recipeFiles = (): string[] => namesIn(folder).filter((name) => /\.ya?ml$/.test(name))

export function findRecipe(id: string): LibraryRecipe {
  const found = listRecipes().find((recipe) => recipe.id === id)
  if (!found) throw new Error(`Recipe ${id} was not found in the recipe library`)
  return found
}

/** Without an id, saves to a new file. */
export function saveRecipe(recipe: Recipe, id?: string | null): { id: string; path: string } {
  // An unknown id throws before anything is written.
  const path = id ? findRecipe(id).path : join(folder, freeName(recipe.title))
  writeText(path, recipeToYaml(recipe))
  return { id: basename(path), path }
}

function freeName(title: string): string {
  // Includes files that hold no valid recipe, so a new recipe does not overwrite them.
  const taken = new Set(recipeFiles())
  const name = slug(title) || 'recipe'
  // If the name is tidy and tidy.yaml is taken, the next file is tidy-2.yaml.
  for (let number = 1; ; number++) {
    const file = number === 1 ? `${name}.yaml` : `${name}-${number}.yaml`
    if (!taken.has(file)) return file
  }
}

export const deleteRecipe = (id: string): void => rmSync(findRecipe(id).path)
