/*
 * Remembers accepted recipes as files in the user data folder. Only a file's existence counts; the
 * time written into it isn't read here.
 */
import { createHash } from 'node:crypto'
import { access } from 'node:fs/promises'
import { join } from 'node:path'
import { app } from 'electron'
import { hasCode } from '../errors'
import { replaceFile } from './replaceFile'

/** Named by the recipe's hash, so a changed recipe needs the user's consent again. */
function trustRecord(recipe: object): string {
  // The hash depends on the order of properties, so the same recipe with reordered keys counts as
  // a new one.
  const hash = createHash('sha256').update(JSON.stringify(recipe)).digest('hex')
  return join(app.getPath('userData'), 'recipe_hashes', `${hash}.hash`)
}

export async function hasAcceptedRecipe(recipe: object): Promise<boolean> {
  try {
    await access(trustRecord(recipe))
    return true
  } catch (error) {
    // Other failures, such as denied access, go to the caller instead of passing for a missing
    // consent.
    if (hasCode(error, 'ENOENT')) return false
    throw error
  }
}

export async function recordAcceptedRecipe(recipe: object): Promise<true> {
  await replaceFile(trustRecord(recipe), new Date().toISOString())
  return true
}
