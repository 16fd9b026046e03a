import type { AdapterPackage } from './adapterPackages'

const keyOf = (pkg: AdapterPackage) => `aqoAdapters.server.v1.${pkg}`

/** Server from which the adapter was last installed; undefined when unknown. */
export function readChosenServer(pkg: AdapterPackage): string | undefined {
  try {
    return localStorage.getItem(keyOf(pkg)) ?? undefined
  } catch {
    return undefined
  }
}

export function rememberChosenServer(pkg: AdapterPackage, server: string): void {
  try {
    localStorage.setItem(keyOf(pkg), server)
  } catch (error) {
    console.error(`Nobody will know where ${pkg} is from:`, error)
  }
}
