import { expect, test } from 'vitest'
import { isSafeTarPath, readTarEntries } from './tar'
import { tar } from './testArchive'

const longPath = `package/${'folder/'.repeat(20)}file.js`

test('long paths are read in every archive format, and links are left out', () => {
  const archive = tar([
    { name: 'package/', type: '5' },
    { name: '././@LongLink', type: 'L', text: `${longPath}\0` },
    { name: longPath.slice(0, 100), text: 'a' },
    { name: 'PaxHeader/file.js', type: 'x', text: `30 mtime=1.5\n160 path=${longPath}\n` },
    { name: longPath.slice(0, 100), text: 'b' },
    { name: '././@LongLink', type: 'L', text: `${longPath}\0` },
    { name: longPath.slice(0, 100), type: '2' },
    { name: 'server.js', prefix: 'package', text: 'c'.repeat(600) },
    { name: 'package/empty', text: '' },
  ])
  expect(readTarEntries(archive).map(({ name, data }) => [name, data.toString()])).toEqual([
    [longPath, 'a'],
    [longPath, 'b'],
    ['package/server.js', 'c'.repeat(600)],
    ['package/empty', ''],
  ])
})

test('a truncated archive is refused', () => {
  const archive = tar([{ name: 'package/server.js', text: 'x'.repeat(600) }])
  expect(() => readTarEntries(archive.subarray(0, 1024))).toThrow('cut off')
})

test('an archive with too many empty files is refused', () => {
  const files = Array.from({ length: 60_000 }, () => ({ name: 'package/a' }))
  expect(() => readTarEntries(tar(files))).toThrow('too many files')
})

test.each([
  ['package/server.js', true],
  ['package/..server.js', true],
  ['package/../../x', false],
  ['package\\..\\..\\x', false],
  ['/etc/passwd', false],
  ['\\\\server\\share', false],
  ['C:evil', false],
  ['', false],
])('a file called %j stays in the target folder: %s', (name, isSafe) => {
  expect(isSafeTarPath(name)).toBe(isSafe)
})
