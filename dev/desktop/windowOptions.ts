import type { BrowserWindowConstructorOptions, WebPreferences } from 'electron'

type Known<Options> = Partial<Record<keyof Options, 'used' | 'looks' | boolean>>

/**
 * How the stand-in treats each option: "used" has an effect, "looks" is ignored, and a boolean is
 * the only value allowed.
 */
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
  type: 'looks',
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

/** Throws on options that would silently have no effect. */
export function checkOptions({
  webPreferences = {},
  ...options
}: BrowserWindowConstructorOptions): void {
  check(options, windowOptions)
  check(webPreferences, pageOptions)
}
