import { isRecord } from '../isRecord'

const storedName = 'qem.appHeights'
const mostApps = 100
const startHeight = 200

type Heights = Record<string, number>

function readHeights(): Heights {
  try {
    const heights: unknown = JSON.parse(localStorage.getItem(storedName) ?? '{}')
    return isRecord(heights) ? (heights as Heights) : {}
  } catch {
    return {}
  }
}

/** Last known height of an app in pixels, which keeps the chat from jumping while its apps load. */
export const recallAppHeight = (resourceUri: string): number =>
  Number(readHeights()[resourceUri]) || startHeight

export function rememberAppHeight(resourceUri: string, height: number): void {
  const { [resourceUri]: known, ...others } = readHeights()
  if (known === height) return
  const newest = [...Object.entries(others), [resourceUri, height]].slice(-mostApps)
  try {
    localStorage.setItem(storedName, JSON.stringify(Object.fromEntries(newest)))
  } catch {
    // The storage is full: next time the app starts with the default height.
  }
}
