import { createContextBridge } from './contextBridge'
import { createHostChannel, type PageNames } from './hostChannel'
import { reportInput } from './input'
import { guardPermissions } from './permissions'
import { createPreloadApi } from './preloadApi'
import { createValueCodec } from './valueCodec'

/**
 * Builds the script that runs in every frame before the page's own scripts, except on the empty
 * page that a window starts with. `preload` is the source of a CommonJS script for the main frame.
 */
export function pageScript(names: PageNames, firstPage: string, preload: string): string {
  const process = { platform: globalThis.process.platform, arch: globalThis.process.arch }
  return `(() => {
if (location.href.startsWith('${firstPage}')) return;
const host = (${createHostChannel})((${createValueCodec})(), ${JSON.stringify(names)});
(${guardPermissions})(host);
if (!host.isMainFrame) return;
(${reportInput})(host);
const electron = { contextBridge: (${createContextBridge})(), ...(${createPreloadApi})(host) };
const require = (name) => {
  if (name === 'electron') return electron;
  throw new Error('module not found: ' + name);
};
const process = Object.freeze(${JSON.stringify(process)});
const module = { exports: {} };
(function (require, process, module, exports) {
${preload}
})(require, process, module, module.exports);
})()`
}
