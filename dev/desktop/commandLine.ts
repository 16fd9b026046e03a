const switches = new Map<string, string>()

/** Switches that the application gives its browser before the first window. */
export const commandLine = {
  appendSwitch(name: string, value = ''): void {
    switches.set(name, value)
  },
}

export const chromiumSwitches = (): string[] =>
  [...switches].map(([name, value]) => (value ? `--${name}=${value}` : `--${name}`))
