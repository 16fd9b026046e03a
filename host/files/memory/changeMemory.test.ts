import { existsSync, mkdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../../testFolder'
import {
  deleteMemoryCategory,
  deleteMemoryEntry,
  moveMemoryEntry,
  updateMemoryEntry,
} from './changeMemory'
import { listMemory } from './listMemory'

function setUp(categories: Record<string, string>) {
  const workingDir = testFolder()
  vi.stubEnv('XDG_CONFIG_HOME', join(workingDir, 'config'))
  const folder = join(workingDir, '.qem', 'memory')
  mkdirSync(folder, { recursive: true })
  for (const [name, text] of Object.entries(categories)) {
    writeFileSync(join(folder, `${name}.txt`), text)
  }
  return {
    workingDir,
    folder,
    entry: (category: string, index = 0) => ({ isGlobal: false, workingDir, category, index }),
    texts: async () =>
      Object.fromEntries(
        (await listMemory(workingDir)).local.map(({ name, entries }) => [
          name,
          entries.map(({ data }) => data),
        ]),
      ),
  }
}

test('the memory of a folder is listed by category, beside that of the user', async () => {
  const { workingDir, folder } = setUp({ work: '# a b\nfirst\n\nsecond', empty: '\n' })
  mkdirSync(join(folder, 'folder.txt'))
  const work = {
    name: 'work',
    entries: [
      { tags: ['a', 'b'], data: 'first' },
      { tags: [], data: 'second' },
    ],
    chars: 11,
    isGlobal: false,
  }
  const local = { local: [work], localDir: folder }
  expect(await listMemory(workingDir)).toEqual({ ...local, global: [], error: 'no-memory-dir' })

  const global = join(workingDir, 'config', 'qem', 'memory')
  mkdirSync(global, { recursive: true })
  writeFileSync(join(global, 'self.txt'), 'me')
  expect(await listMemory()).toEqual({
    global: [{ name: 'self', entries: [{ tags: [], data: 'me' }], chars: 2, isGlobal: true }],
    local: [],
    localDir: '',
  })
})

test.each([
  ['.qem/memory/notes.txt', 'memory/notes.txt'],
  ['.qem/memory', 'memory'],
  ['.qem', ''],
])('a link at %s of a folder is not followed', async (link, target) => {
  const { workingDir, entry, texts } = setUp({})
  const elsewhere = testFolder()
  mkdirSync(join(elsewhere, 'memory'))
  const secret = join(elsewhere, 'memory', 'notes.txt')
  writeFileSync(secret, 'secret')
  rmSync(join(workingDir, link), { recursive: true, force: true })
  symlinkSync(join(elsewhere, target), join(workingDir, link))

  expect(await texts()).toEqual({})
  const refused = { ok: false, error: expect.stringContaining('is a link') }
  expect(await updateMemoryEntry({ ...entry('notes'), data: 'new' })).toEqual(refused)
  expect(await deleteMemoryCategory(entry('notes'))).toEqual(refused)
  expect(readFileSync(secret, 'utf8')).toBe('secret')
})

test('an entry changes its text and keeps its tags unless it gets new ones', async () => {
  const { entry, folder } = setUp({ work: '# a\nfirst\n\nsecond\n\n' })
  const work = () => readFileSync(join(folder, 'work.txt'), 'utf8')
  expect(await updateMemoryEntry({ ...entry('work'), data: ' new ' })).toEqual({ ok: true })
  expect(work()).toBe('# a\nnew\n\nsecond\n\n')
  await updateMemoryEntry({ ...entry('work'), data: 'new', tags: ['', 'two words'] })
  expect(work()).toBe('# two words\nnew\n\nsecond\n\n')

  const failures = [
    [{ ...entry('work', 2), data: 'x' }, 'not-found'],
    [{ ...entry('work'), data: ' \n' }, 'empty'],
    [{ ...entry('../work'), data: 'x' }, 'invalid-category'],
  ] as const
  for (const [change, error] of failures) {
    expect(await updateMemoryEntry(change)).toEqual({ ok: false, error })
  }
})

test('changes sent at the same moment all arrive', async () => {
  const { entry, texts } = setUp({ work: 'one\n\ntwo\n\nthree' })
  await Promise.all([
    updateMemoryEntry({ ...entry('work', 0), data: 'ONE' }),
    updateMemoryEntry({ ...entry('work', 2), data: 'THREE' }),
    deleteMemoryEntry(entry('work', 1)),
  ])
  expect(await texts()).toEqual({ work: ['ONE', 'THREE'] })
})

test('a moved entry is never doubled or lost, and an emptied category goes', async () => {
  const { entry, folder, texts } = setUp({ source: 'known\n\nnew', target: 'known' })
  const move = { ...entry('source'), target: 'target' }
  await moveMemoryEntry(move)
  expect(await texts()).toEqual({ source: ['new'], target: ['known'] })
  await moveMemoryEntry({ ...move, target: 'source' })
  expect(await texts()).toEqual({ source: ['new'], target: ['known'] })
  await moveMemoryEntry(move)
  expect(await texts()).toEqual({ target: ['known', 'new'] })
  expect(existsSync(join(folder, 'source.txt'))).toBe(false)
})
