import { expect, test } from 'vitest'
import { addToPath, removeFromPath } from './userPath'
import { parseStoredPath } from './userPathStore'

const folder = 'C:\\Users\\张三\\AppData\\Local\\Programs\\qem-cli'

test.each([
  ['', folder],
  ['C:\\a; ;;D:\\b;', `C:\\a;D:\\b;${folder}`],
  [`${folder}\\;C:\\a`, `${folder}\\;C:\\a`],
  [folder.toUpperCase(), folder.toUpperCase()],
  [folder.replaceAll('\\', '//'), folder.replaceAll('\\', '//')],
])('adding the folder to "%s" gives "%s"', (path, expected) => {
  expect(addToPath(path, folder)).toBe(expected)
})

test.each([
  [`C:\\a;${folder};D:\\b`, 'C:\\a;D:\\b'],
  [`C:\\a;${folder.toUpperCase()}`, 'C:\\a'],
  [`C:\\a;${folder}\\`, `C:\\a;${folder}\\`],
  ['C:\\a;;D:\\b', 'C:\\a;;D:\\b'],
])('removing the folder from "%s" gives "%s"', (path, expected) => {
  expect(removeFromPath(path, folder)).toBe(expected)
})

test('a stored path is read completely or not at all', () => {
  const encoded = Buffer.from(`%USERPROFILE%\\bin;${folder}`, 'utf16le').toString('base64')
  expect(parseStoredPath(`ExpandString ${encoded}\r\n`)).toEqual({
    type: 'REG_EXPAND_SZ',
    value: `%USERPROFILE%\\bin;${folder}`,
  })
  expect(parseStoredPath('String \r\n')).toEqual({ type: 'REG_SZ', value: '' })
  expect(parseStoredPath('')).toEqual({ type: 'REG_EXPAND_SZ', value: '' })
  expect(() => parseStoredPath('MultiString QQBC')).toThrow('could not be read')
})
