import type { BrowserWindowConstructorOptions, WebPreferences } from 'electron'

type Known<Options> = Partial<Record<keyof Options, 'used' | 'looks' | boolean>>

/** What each option means here: it takes effect, it only concerns looks, or it has to have this value. */
const windowOptions: Known<BrowserWindowConstructorOptions> = {
  x: 'used',
  y: 'used',
  width: 'used',
  height: 'used',
  useContentSize: 'used',
  minWidth: 'looks',
  minHeight: 'looks',
  show: 'used',
  title: 'used',
  parent: 'used',
  center: 'looks',
  alwaysOnTop: 'used',
  webPreferences: 'used',
  autoHideMenuBar: 'looks',
  backgroundColor: 'looks',
  enableLargerThanScreen: 'looks',
  frame: 'looks',
  fullscreenable: 'looks',
  hasShadow: 'looks',
  icon: 'looks',
  maximizable: 'looks',
  minimizable: 'looks',
  movable: 'looks',
  resizable: 'looks',
  skipTaskbar: 'looks',
  titleBarStyle: 'looks',
  trafficLightPosition: 'looks',
  transparent: 'used',
  vibrancy: 'looks',
}

const pageOptions: Known<WebPreferences> = {
  partition: 'used',
  session: 'used',
  preload: 'used',
  javascript: 'used',
  spellcheck: 'looks',
  offscreen: 'looks',
  devTools: 'looks',
  backgroundThrottling: 'looks',
  contextIsolation: true,
  sandbox: true,
  webSecurity: true,
  nodeIntegration: false,
  webviewTag: false,
}

function check(options: object, known: Partial<Record<string, unknown>>): void {
  for (const [name, value] of Object.entries(options)) {
    const meaning = known[name]
    if (value === undefined || typeof meaning === 'string' || meaning === value) continue
    throw new Error(`dev/desktop: windows don't support ${name}: ${String(value)}.`)
  }
}

/** Refuses what would silently have no effect. */
export function checkOptions({
  webPreferences = {},
  ...options
}: BrowserWindowConstructorOptions): void {
  check(options, windowOptions)
  check(webPreferences, pageOptions)
}
