import { mkdir, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import type { ToolPlaces } from './places'
import { pathExists } from './status'

/** If this file exists, the user removed the tool, and it isn't installed automatically again. */
const markOf = ({ ownCopy }: ToolPlaces): string => join(dirname(ownCopy), 'removed-by-user')

export async function rememberRemoval(places: ToolPlaces): Promise<void> {
  const mark = markOf(places)
  await mkdir(dirname(mark), { recursive: true })
  await writeFile(mark, '')
}

export const forgetRemoval = (places: ToolPlaces): Promise<void> =>
  rm(markOf(places), { force: true })

export const wasRemoved = (places: ToolPlaces): Promise<boolean> => pathExists(markOf(places))
