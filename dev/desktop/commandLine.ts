const switches = new Map<string, string>()

/** Chromium switches that the application sets before its first window opens. */
export const commandLine = {
  appendSwitch(name: string, value = ''): void {
    switches.set(name, value)
  },
}

export const chromiumSwitches = (): string[] =>
  [...switches].map(([name, value]) => (value ? `--${name}=${value}` : `--${name}`))
