import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { BrowserWindow } from 'electron'
import { expect, test, vi } from 'vitest'
import type { SoundKind } from '../../bridge/records/system'
import { markChatWindowOpen, registerChatWindow } from '../windows/chatWindows'
import { mayPlay, playSound } from './soundPlayer'

vi.mock('./findResource', () => ({
  findResource: (folder: string, name: string) => join(__dirname, '../resources', folder, name),
}))

test.each<[SoundKind, number, [SoundKind, number][], boolean]>([
  ['notify', 0, [], true],
  ['notify', 1499, [['notify', 0]], false],
  ['notify', 1500, [['notify', 0]], true],
  ['message', 399, [['notify', 0]], false],
  ['message', 400, [['notify', 0]], true],
  ['task-complete', 1, [['notify', 0]], true],
  [
    'notify',
    900,
    [
      ['task-complete', 0],
      ['message', 800],
    ],
    true,
  ],
  [
    'presence',
    900,
    [
      ['task-complete', 0],
      ['message', 800],
    ],
    false,
  ],
])('%s at %i ms after %j', (kind, now, played, expected) => {
  expect(mayPlay(kind, new Map(played), now)).toBe(expected)
})

test('on Windows a chat window plays the sound', () => {
  vi.spyOn(process, 'platform', 'get').mockReturnValue('win32')
  const executeJavaScript = vi.fn(async (_code: string) => {})
  const window = { webContents: { executeJavaScript }, isDestroyed: () => false, once() {}, id: 1 }
  registerChatWindow(window as unknown as BrowserWindow)
  markChatWindowOpen(window as unknown as BrowserWindow)
  playSound('message', true)

  const played: string[] = []
  class Audio {
    constructor(readonly address: string) {}
    play = () => played.push(this.address)
  }
  const [code = ''] = executeJavaScript.mock.calls[0] ?? []
  new Function('Audio', code)(Audio)
  const sound = readFileSync(join(__dirname, '../resources/sounds/message.wav'), 'base64')
  expect(played).toEqual([`data:audio/wav;base64,${sound}`])
})
