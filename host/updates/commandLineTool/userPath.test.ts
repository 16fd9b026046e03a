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

/** What `reg export` writes: expandable texts as the bytes of UTF-16, in lines of 80 letters. */
const exported = (...variables: string[]) =>
  ['Windows Registry Editor Version 5.00', '', '[HKEY_CURRENT_USER\\Environment]', ...variables]
    .concat('"TEMP"=hex(2):25,00,54,00,25,00,00,00', '', '')
    .join('\r\n')

test.each([
  ['"Path"="C:\\\\a;\\"D:\\\\b c\\";E:\\\\é张"', 'REG_SZ', 'C:\\a;"D:\\b c";E:\\é张'],
  ['"PATH"=""', 'REG_SZ', ''],
  [
    '"Path"=hex(2):25,00,48,00,25,00,5c,00,20,5f,\\\r\n  3b,00,44,00,3a,00,00,00',
    'REG_EXPAND_SZ',
    '%H%\\张;D:',
  ],
  ['"PathExt"=".py"', 'REG_EXPAND_SZ', ''],
])('the stored path is read from %s', (variable, type, value) => {
  expect(parseStoredPath(exported(variable))).toEqual({ type, value })
})

test.each([
  ['nothing', ''],
  ['a list', exported('"Path"=hex(7):41,00,00,00,00,00')],
  ['a text with a line break', exported('"Path"="C:\\\\a;\\"b\\"\r\nC:\\\\c"')],
])('a path is not changed if the registry holds %s', (_what, text) => {
  expect(() => parseStoredPath(text)).toThrow('could not be read')
})
