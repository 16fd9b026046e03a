import type { Input, MenuItemConstructorOptions, PopupOptions } from 'electron'
import { acceleratorChord, inputChord } from './accelerator'
import { roleOf } from './menuRoles'
import { trace } from './trace'
import { focusedWindow } from './windowList'

type Press = (item: MenuItem, window: unknown, event: object) => void

export class MenuItem {
  id: string
  label: string
  type: string
  role: string | undefined
  accelerator: string | undefined
  submenu: Menu | undefined
  enabled: boolean
  visible: boolean
  checked: boolean
  private readonly effect: Press | undefined

  constructor(options: MenuItemConstructorOptions) {
    const role = options.role ? roleOf(options.role) : undefined
    const submenu = options.submenu ?? role?.submenu
    this.id = options.id ?? ''
    this.label = options.label ?? role?.label ?? ''
    this.role = options.role?.toLowerCase()
    this.type = options.type ?? (submenu ? 'submenu' : 'normal')
    this.accelerator = options.accelerator ?? role?.accelerator
    this.submenu = Array.isArray(submenu)
      ? Menu.buildFromTemplate(submenu)
      : (submenu as Menu | undefined)
    this.enabled = options.enabled ?? true
    this.visible = options.visible ?? true
    this.checked = options.checked ?? false
    this.effect = role ? role.press : (options.click as Press | undefined)
    if (this.type === 'radio') throw new Error('dev/desktop: menus have no radio items.')
  }

  /** Whether the item's keys work. Those of hidden items do. */
  canPress(): boolean {
    return this.enabled && this.effect !== undefined
  }

  /** Simulates a click on the item or its keys. */
  press(): void {
    if (!this.canPress()) throw new Error(`"${this.label}" can't be chosen or does nothing.`)
    if (this.type === 'checkbox') this.checked = !this.checked
    this.effect?.(this, focusedWindow(), {})
  }

  toJSON(): object {
    const { label, accelerator, submenu } = this
    if (this.type === 'separator') return { type: this.type }
    const state = {
      ...(this.enabled ? {} : { enabled: false }),
      ...(this.checked && { checked: true }),
    }
    return { label, accelerator, submenu, ...state }
  }
}

let applicationMenu: Menu | null = null
let popupMenu: Menu | undefined

export class Menu {
  readonly items: MenuItem[] = []

  static buildFromTemplate(template: (MenuItemConstructorOptions | MenuItem)[]): Menu {
    const menu = new Menu()
    for (const item of template) menu.append(item instanceof MenuItem ? item : new MenuItem(item))
    return menu
  }

  static getApplicationMenu(): Menu | null {
    return applicationMenu
  }

  static setApplicationMenu(menu: Menu | null): void {
    applicationMenu = menu
    trace('Menu.setApplicationMenu', menu)
  }

  append(item: MenuItem): void {
    this.items.push(item)
  }

  popup(_options?: PopupOptions): void {
    popupMenu = this
    trace('Menu.popup', this)
  }

  /** Finds an item by its labels, from the outermost menu down to the item itself. */
  find([label, ...inner]: string[]): MenuItem {
    const item = this.items.find((item) => item.visible && item.label === label)
    if (!item)
      throw new Error(
        `No item "${label}" among ${this.items.map((item) => `"${item.label}"`).join(', ')}.`,
      )
    if (inner.length === 0) return item
    if (!item.submenu) throw new Error(`"${label}" has no submenu.`)
    return item.submenu.find(inner)
  }

  findByChord(chord: string): MenuItem | undefined {
    for (const item of this.items) {
      const isMeant = item.accelerator && acceleratorChord(item.accelerator) === chord
      if (isMeant && item.canPress()) return item
      const inner = item.submenu?.findByChord(chord)
      if (inner) return inner
    }
    return undefined
  }

  toJSON(): MenuItem[] {
    return this.items.filter(({ visible }) => visible)
  }
}

/** The context menu that was opened last. */
export const lastPopup = (): Menu | undefined => popupMenu

const editing = ['undo', 'redo', 'cut', 'copy', 'paste', 'delete', 'selectall']

/** Runs the item of the menu bar with this accelerator. Returns false when there is none. */
export function pressAccelerator(input: Input): boolean {
  const item = Menu.getApplicationMenu()?.findByChord(inputChord(input))
  // Editing keys already work in the page itself.
  if (!item || editing.includes(item.role ?? '')) return false
  item.press()
  return true
}
