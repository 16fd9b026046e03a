import { DesktopEmitter } from './emitter'
import { trace } from './trace'

export const powerMonitor = new DesktopEmitter([
  'suspend',
  'resume',
  'on-ac',
  'on-battery',
  'shutdown',
  'lock-screen',
  'unlock-screen',
])

const blockers = new Set<number>()
let lastId = 0

export const powerSaveBlocker = {
  start(type: 'prevent-app-suspension' | 'prevent-display-sleep'): number {
    lastId += 1
    blockers.add(lastId)
    trace('powerSaveBlocker.start', type)
    return lastId
  },
  stop(id: number): boolean {
    trace('powerSaveBlocker.stop', id)
    return blockers.delete(id)
  },
  isStarted: (id: number): boolean => blockers.has(id),
}
