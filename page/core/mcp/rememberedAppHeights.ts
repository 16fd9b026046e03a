import { z } from 'zod'
import { createStoredRecord } from '../storedRecord'

const mostApps = 100
const startHeight = 200

const heights = createStoredRecord('qem.appHeights', z.number().positive(), mostApps)

/** Last known height of an app in pixels, which keeps the chat from jumping while its apps load. */
export const recallAppHeight = (resourceUri: string): number =>
  heights.get(resourceUri) ?? startHeight

export function rememberAppHeight(resourceUri: string, height: number): void {
  if (heights.get(resourceUri) !== height) heights.set(resourceUri, height)
}
