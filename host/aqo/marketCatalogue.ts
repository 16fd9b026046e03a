import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { app } from 'electron'
import { replaceFile } from '../files/replaceFile'
import { log } from '../log'

/** Cache of the skill market's catalogue, so that the next start can show it at once. */
const filePath = () => join(app.getPath('userData'), 'aqo-market-catalog.json')

export async function readCatalogue(): Promise<unknown> {
  try {
    return JSON.parse(await readFile(filePath(), 'utf8'))
  } catch {
    return null
  }
}

export async function saveCatalogue(catalogue: unknown): Promise<boolean> {
  try {
    await replaceFile(filePath(), JSON.stringify(catalogue))
    return true
  } catch (error) {
    log.warn('The skill catalogue could not be saved:', error)
    return false
  }
}
