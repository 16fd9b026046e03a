import type { MenuItemConstructorOptions } from 'electron'
import { app } from './app'
import { appName } from './paths'
import { trace } from './trace'
import { focusedWindow } from './windowList'

interface Role {
  label: string
  accelerator?: string
  submenu?: MenuItemConstructorOptions[]
  press?(): void
}

const isMac = process.platform === 'darwin'
const separator: MenuItemConstructorOptions = { type: 'separator' }
const roles = (...names: string[]) =>
  names.map((role) => (role === '-' ? separator : ({ role } as MenuItemConstructorOptions)))
const zoom = (change: string) => () => trace('webContents.zoom', change)
const edit = (command: string) => () => focusedWindow()?.webContents.edit(command)

/** Labels, accelerators and effects as in the real runtime, by the role's name in lower case. */
const table: Record<string, () => Role> = {
  appmenu: () => ({
    label: appName(),
    submenu: roles('about', '-', 'services', '-', 'hide', 'hideOthers', 'unhide', '-', 'quit'),
  }),
  filemenu: () => ({ label: 'File', submenu: roles(isMac ? 'close' : 'quit') }),
  editmenu: () => ({
    label: 'Edit',
    submenu: [
      ...roles('undo', 'redo', '-', 'cut', 'copy', 'paste'),
      ...(isMac
        ? roles('pasteAndMatchStyle', 'delete', 'selectAll')
        : roles('delete', '-', 'selectAll')),
    ],
  }),
  viewmenu: () => ({
    label: 'View',
    submenu: roles(
      'reload',
      'forceReload',
      'toggleDevTools',
      '-',
      'resetZoom',
      'zoomIn',
      'zoomOut',
      '-',
      'togglefullscreen',
    ),
  }),
  windowmenu: () => ({
    label: 'Window',
    submenu: isMac ? roles('minimize', 'zoom', '-', 'front') : roles('minimize', 'zoom', 'close'),
  }),
  help: () => ({ label: 'Help' }),
  window: () => ({ label: 'Window' }),

  about: () => ({ label: isMac ? `About ${appName()}` : 'About' }),
  services: () => ({ label: 'Services' }),
  hide: () => ({ label: `Hide ${appName()}`, accelerator: 'Command+H' }),
  hideothers: () => ({ label: 'Hide Others', accelerator: 'Command+Alt+H' }),
  unhide: () => ({ label: 'Show All' }),
  quit: () => ({
    label: isMac ? `Quit ${appName()}` : process.platform === 'win32' ? 'Exit' : 'Quit',
    accelerator: process.platform === 'win32' ? undefined : 'CommandOrControl+Q',
    press: () => app.quit(),
  }),

  undo: () => ({ label: 'Undo', accelerator: 'CommandOrControl+Z', press: edit('undo') }),
  redo: () => ({ label: 'Redo', accelerator: 'Shift+CommandOrControl+Z', press: edit('redo') }),
  cut: () => ({ label: 'Cut', accelerator: 'CommandOrControl+X', press: edit('cut') }),
  copy: () => ({ label: 'Copy', accelerator: 'CommandOrControl+C', press: edit('copy') }),
  paste: () => ({ label: 'Paste', accelerator: 'CommandOrControl+V', press: edit('paste') }),
  pasteandmatchstyle: () => ({ label: 'Paste and Match Style' }),
  delete: () => ({ label: 'Delete', press: edit('delete') }),
  selectall: () => ({
    label: 'Select All',
    accelerator: 'CommandOrControl+A',
    press: edit('selectAll'),
  }),

  reload: () => ({
    label: 'Reload',
    accelerator: 'CommandOrControl+R',
    press: () => focusedWindow()?.reload(),
  }),
  forcereload: () => ({
    label: 'Force Reload',
    accelerator: 'Shift+CommandOrControl+R',
    press: () => focusedWindow()?.reload(),
  }),
  toggledevtools: () => ({
    label: 'Toggle Developer Tools',
    accelerator: isMac ? 'Alt+Command+I' : 'Ctrl+Shift+I',
  }),
  resetzoom: () => ({
    label: 'Actual Size',
    accelerator: 'CommandOrControl+0',
    press: zoom('reset'),
  }),
  zoomin: () => ({ label: 'Zoom In', accelerator: 'CommandOrControl+Plus', press: zoom('in') }),
  zoomout: () => ({ label: 'Zoom Out', accelerator: 'CommandOrControl+-', press: zoom('out') }),
  togglefullscreen: () => ({
    label: 'Toggle Full Screen',
    accelerator: isMac ? 'Control+Command+F' : 'F11',
    press: () => focusedWindow()?.setFullScreen(!focusedWindow()?.isFullScreen()),
  }),

  minimize: () => ({
    label: 'Minimize',
    accelerator: 'CommandOrControl+M',
    press: () => focusedWindow()?.minimize(),
  }),
  zoom: () => ({ label: 'Zoom' }),
  front: () => ({ label: 'Bring All to Front' }),
  close: () => ({
    label: isMac ? 'Close Window' : 'Close',
    accelerator: 'CommandOrControl+W',
    press: () => focusedWindow()?.close(),
  }),
}

export function roleOf(name: string): Role {
  const role = table[name.toLowerCase()]
  if (!role) throw new Error(`dev/desktop: no menu item has the role "${name}".`)
  return role()
}
