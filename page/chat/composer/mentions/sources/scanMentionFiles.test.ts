import { afterEach, expect, test, vi } from 'vitest'
import { scanMentionFiles } from './scanMentionFiles'

afterEach(() => vi.unstubAllGlobals())

/** Simulates a disk with these files below /p. */
function stubFiles(paths: string[]) {
  const listFiles = vi.fn(async (folder: string) => {
    const inside = paths.map((path) => `/p/${path}`).filter((path) => path.startsWith(`${folder}/`))
    return [...new Set(inside.map((path) => path.slice(folder.length + 1).replace(/\/.*/, '')))]
  })
  vi.stubGlobal('hostBridge', { listFiles, platform: 'linux' })
  return listFiles
}

const scan = async (signal = new AbortController().signal) => {
  const found = await scanMentionFiles('/p', signal)
  return found.map(({ itemType, relativePath }) => `${itemType} ${relativePath}`)
}
const many = <Value>(count: number, name: (index: number) => Value) =>
  Array.from({ length: count }, (_, index) => name(index))

test('finds folders and files, but skips packages, build output and most dot files', async () => {
  stubFiles([
    'README',
    'film.mkv',
    '.env',
    '.github/ci.yml',
    'node_modules/x/index.js',
    'AppData/Local/cache.txt',
    'dist/app.js',
    'a/b/c/dist/app.js',
    'src/main.ts',
  ])
  expect(await scan()).toEqual([
    'Directory src',
    'Directory .github',
    'Directory a',
    'File film.mkv',
    'File README',
    'File src/main.ts',
    'File .github/ci.yml',
    'Directory a/b',
    'Directory a/b/c',
    'Directory a/b/c/dist',
    'File a/b/c/dist/app.js',
  ])
})

test('skipped names do not count towards the limit', async () => {
  stubFiles([...many(60, (index) => `.rc${index}`), 'notes.md'])
  expect(await scan()).toEqual(['File notes.md'])
})

test('a large folder does not use up the limits before its siblings are listed', async () => {
  const large = many(40, (one) => many(40, (other) => `src/d${one}/e${other}/f.md`)).flat()
  stubFiles([...large, 'docs/a.md', 'README.md'])
  expect(await scan()).toEqual(expect.arrayContaining(['Directory docs', 'File README.md']))
})

test.each([
  { tree: 'wide', paths: many(90, (index) => `f${index}.md`), found: 50, listings: 1 },
  {
    tree: 'full of folders',
    paths: many(50, (one) => many(40, (other) => `d${one}/e${other}/f.md`)).flat(),
    found: 99 + 49,
    listings: 100,
  },
  {
    tree: 'full of files',
    paths: many(50, (one) => many(40, (other) => `d${one}/f${other}.md`)).flat(),
    found: 500,
    listings: 51,
  },
  { tree: 'deep', paths: ['a/b/c/d/e/f/g.md'], found: 5, listings: 6 },
  { tree: 'deep, with a well-known name', paths: ['a/b/c/d/src/f/g.md'], found: 6, listings: 7 },
])('finds $found entries in a tree that is $tree', async ({ paths, found, listings }) => {
  const listFiles = stubFiles(paths)
  expect(await scan()).toHaveLength(found)
  expect(listFiles).toHaveBeenCalledTimes(listings)
})

test('on macOS music, films and photos are shown, but not looked into', async () => {
  const guarded = ['Music/a', 'Pictures/b', 'Photos.photoslibrary/c']
  const listFiles = stubFiles([...guarded, 'work/Music/d.md'])
  Object.assign(hostBridge, {
    platform: 'darwin',
    listFiles: vi.fn((folder: string) => listFiles(folder.replace('/Users/mei', '/p'))),
  })
  const found = await scanMentionFiles('/Users/mei', new AbortController().signal)
  expect(found.map(({ itemType, relativePath }) => `${itemType} ${relativePath}`)).toEqual([
    'Directory Music',
    'Directory Photos.photoslibrary',
    'Directory Pictures',
    'Directory work',
    'Directory work/Music',
    'File work/Music/d.md',
  ])
  expect(listFiles).not.toHaveBeenCalledWith(expect.stringMatching(/^\/p\/(Music|P)/))
})

test('an aborted scan stops', async () => {
  const listFiles = stubFiles(many(50, (index) => `d${index}/f.md`))
  const end = new AbortController()
  const scanning = scan(end.signal)
  end.abort()
  await scanning
  expect(listFiles).toHaveBeenCalledTimes(1)
})
