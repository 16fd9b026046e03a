import { rm } from 'node:fs/promises'
import type { OkOrError } from '../../../bridge/records/files'
import { errorText } from '../../errors'
import { isManaged } from './install'
import type { ToolPlaces } from './places'
import { rememberRemoval } from './removalMark'
import { readToolStatus } from './status'
import { removeOnWindows } from './windowsTool'

export async function removeTool(places: ToolPlaces): Promise<OkOrError> {
  const { state, target } = await readToolStatus(places)
  if (state !== 'installed' || !target) {
    return { ok: false, error: 'qem command is not installed.' }
  }
  try {
    if (places.platform === 'win32') await removeOnWindows(target)
    else if (await isManaged(target, places)) await rm(target)
    else return { ok: false, error: "This 'qem' was not installed by qem Desktop." }
    await rememberRemoval(places)
    return { ok: true }
  } catch (error) {
    return { ok: false, error: errorText(error) }
  }
}
