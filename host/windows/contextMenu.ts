import {
  type BrowserWindow,
  type ContextMenuParams,
  Menu,
  type MenuItemConstructorOptions,
} from 'electron'
import { appLocale } from '../settings/appLocale'
import { translateMenuLabel } from '../system/menuTranslations'

type Clicked = Pick<
  ContextMenuParams,
  'dictionarySuggestions' | 'misspelledWord' | 'selectionText' | 'isEditable'
>

interface MenuServices {
  replaceWord: (word: string) => void
  addToDictionary: (word: string) => void
  translate: (label: string) => string
}

export function contextMenuItems(
  { dictionarySuggestions, misspelledWord, selectionText, isEditable }: Clicked,
  { replaceWord, addToDictionary, translate }: MenuServices,
): MenuItemConstructorOptions[] {
  const items: MenuItemConstructorOptions[] = dictionarySuggestions.map((word) => ({
    label: word,
    click: () => replaceWord(word),
  }))
  if (misspelledWord) {
    const label = translate('Add to dictionary')
    items.push({ label, click: () => addToDictionary(misspelledWord) })
  }
  if (selectionText) {
    if (items.length > 0) items.push({ type: 'separator' })
    items.push({ label: translate('Cut'), accelerator: 'CmdOrCtrl+X', role: 'cut' })
    items.push({ label: translate('Copy'), accelerator: 'CmdOrCtrl+C', role: 'copy' })
  }
  if (isEditable) {
    items.push({ label: translate('Paste'), accelerator: 'CmdOrCtrl+V', role: 'paste' })
  }
  return items
}

export function showChatContextMenu(window: BrowserWindow, clicked: Clicked): void {
  const { webContents } = window
  const locale = appLocale()
  const items = contextMenuItems(clicked, {
    replaceWord: (word) => webContents.replaceMisspelling(word),
    addToDictionary: (word) => webContents.session.addWordToSpellCheckerDictionary(word),
    translate: (label) => translateMenuLabel(label, locale),
  })
  if (items.length > 0) Menu.buildFromTemplate(items).popup({ window })
}
