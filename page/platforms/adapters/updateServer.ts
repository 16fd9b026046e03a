import type { AdapterPackage } from './adapterPackages'

const keyOf = (pkg: AdapterPackage) => `aqoAdapters.server.v1.${pkg}`

/**
 * Server for an adapter's updates. They run without asking the user, so they come from the server
 * chosen at the installation, or else from the one the user is signed in to. Looking at another
 * server's skills must not install its programs.
 */
export function findUpdateServer(pkg: AdapterPackage, signedInServer?: string): string | undefined {
  try {
    return localStorage.getItem(keyOf(pkg)) ?? signedInServer
  } catch {
    return signedInServer
  }
}

export function rememberChosenServer(pkg: AdapterPackage, server: string): void {
  try {
    localStorage.setItem(keyOf(pkg), server)
  } catch (error) {
    console.error(`Nobody will know where ${pkg} is from:`, error)
  }
}
