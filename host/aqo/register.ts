import { handle } from '../bridge'
import { fetchAdapterManifest, isAdapterAvailable } from './adapterDistribution'
import { readCatalogue, saveCatalogue } from './marketCatalogue'

/** What pages ask of the Aqo platform. */
export function registerAqo(): void {
  handle('aqoCatalogGet', readCatalogue)
  handle('aqoCatalogSet', (_sender, catalogue) => saveCatalogue(catalogue))
  handle('aqoMcpDistManifest', (_sender, serverUrl) => fetchAdapterManifest(serverUrl))
  handle('aqoMcpDistHead', (_sender, packageUrl) => isAdapterAvailable(packageUrl))
}
