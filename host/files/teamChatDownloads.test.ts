import { EventEmitter } from 'node:events'
import { appendFileSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { app, type BrowserWindow } from 'electron'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { safeFileName } from './safeFileName'
import {
  abortTeamChatFile,
  appendToTeamChatFile,
  finishTeamChatFile,
  saveTeamChatFile,
  startTeamChatFile,
} from './teamChatDownloads'

test.each([
  ['../../docs/a.txt', 'a.txt'],
  ['...', 'attachment'],
  ['a:b?.txt', 'a_b_.txt'],
  ['\u0007report\n.pdf ', 'report.pdf'],
  ['Aux.xlsx. .', '_Aux.xlsx'],
  [undefined, 'attachment'],
  ['x'.repeat(200), 'x'.repeat(180)],
  ['漢'.repeat(180), '漢'.repeat(80)],
  [`${'漢'.repeat(85)}.docx`, `${'漢'.repeat(78)}.docx`],
  [`a.${'x'.repeat(200)}`, `a.${'x'.repeat(178)}`],
  ['report\u202Etxt.exe', 'reporttxt.exe'],
  [`Contract.pdf${'\u3000'.repeat(60)}.exe`, 'Contract.pdf .exe'],
])('%j is saved as %j', (name, safe) => {
  expect(safeFileName(name)).toBe(safe)
})

const webContents = new EventEmitter()
const emitter = Object.assign(new EventEmitter(), { webContents, isDestroyed: () => false })
const window = emitter as unknown as BrowserWindow

const base64 = (text: string) => Buffer.from(text).toString('base64')

test('simultaneous downloads with the same name are kept apart', async () => {
  vi.spyOn(app, 'getPath').mockReturnValue(testFolder())
  const download = async (text: string) => {
    const started = await startTeamChatFile(window, 'report.pdf')
    if (!started.ok) throw new Error(started.error)
    for (const character of text) {
      // Simulates the remains of a failed write.
      appendFileSync(started.path, 'rest')
      await appendToTeamChatFile(started.token, base64(character))
    }
    return finishTeamChatFile(started.token)
  }
  const texts = ['first', 'second one', 'third']
  const saved = await Promise.all([
    ...texts.slice(0, 2).map(download),
    saveTeamChatFile('report.pdf', base64('third')),
  ])
  const files = saved.flatMap((file) => (file.ok ? [file] : []))
  expect(files.map(({ path }) => readFileSync(path, 'utf8'))).toEqual(texts)
  expect(files.map(({ size }) => size)).toEqual(texts.map(({ length }) => length))
  expect(files.map(({ name }) => name).sort()).toEqual([
    'report (1).pdf',
    'report (2).pdf',
    'report.pdf',
  ])
})

test('a download whose file was deleted fails, and an aborted one leaves no file', async () => {
  const downloads = testFolder()
  vi.spyOn(app, 'getPath').mockReturnValue(downloads)
  const started = await startTeamChatFile(window, 'a.txt')
  if (!started.ok) throw new Error(started.error)
  rmSync(started.path)
  expect(await appendToTeamChatFile(started.token, base64('late'))).toMatchObject({ ok: false })

  const other = await startTeamChatFile(window, 'b.txt')
  if (!other.ok) throw new Error(other.error)
  await appendToTeamChatFile(other.token, base64('half'))
  expect(await abortTeamChatFile(other.token)).toEqual({ ok: true })
  expect(readdirSync(downloads, { recursive: true })).toEqual(['Qem 协作群文件'])
  expect(await appendToTeamChatFile(other.token, base64('rest'))).toMatchObject({ ok: false })
})

test.each([
  ['closed', () => emitter.emit('closed')],
  ['reloaded', () => webContents.emit('did-navigate')],
])('when a window is %s, only its partial files are deleted', async (_how, leave) => {
  const downloads = testFolder()
  vi.spyOn(app, 'getPath').mockReturnValue(downloads)
  const whole = await startTeamChatFile(window, 'whole.txt')
  const half = await startTeamChatFile(window, 'half.txt')
  if (!whole.ok || !half.ok) throw new Error('Not started')
  finishTeamChatFile(whole.token)
  const writing = appendToTeamChatFile(half.token, base64('half'))
  const starting = startTeamChatFile(window, 'late.txt')
  leave()
  await Promise.all([writing, starting])
  const listFiles = () => readdirSync(downloads, { recursive: true })
  await vi.waitFor(() =>
    expect(listFiles()).toEqual(['Qem 协作群文件', expect.stringMatching('whole')]),
  )
  expect([emitter.eventNames(), webContents.eventNames()]).toEqual([[], []])
})
