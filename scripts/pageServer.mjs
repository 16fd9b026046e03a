// Serves the page from its sources for a development start: edits show in open windows at once, and
// errors in the terminal name the source file and line.
import { SourceMap } from 'node:module'
import { relative } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))

/** Fixed port, because the browser stores drafts and settings by address. */
const usualPort = 5183

/** Matches a place in a stack trace, such as `http://127.0.0.1:5183/ui/Switch.tsx?t=17:31:9`. */
const servedPlace = /http:\/\/127\.0\.0\.1:\d+(\/[^\s:)?]+)[^\s:)]*:(\d+):(\d+)/g

/** Replaces places in served modules by those in their source files. */
function nameSources(text, { moduleGraph }) {
  return text.replace(servedPlace, (place, url, line, column) => {
    const [served] = moduleGraph.urlToModuleMap.has(url)
      ? [moduleGraph.urlToModuleMap.get(url)]
      : (moduleGraph.getModulesByFile(fileURLToPath(new URL(`..${url}`, import.meta.url))) ?? [])
    const map = served?.transformResult?.map
    if (!map?.mappings) return place
    const source = new SourceMap(map).findEntry(line - 1, column - 1)
    return `${relative(root, served.file)}:${source.originalLine + 1}:${source.originalColumn + 1}`
  })
}

/**
 * Reloads the window at each edit of a `.ts` file. Without a reload such modules would run a second
 * time beside their old selves, with a second connection to the backend and second stores.
 */
const reloadForModules = {
  name: 'reload-for-modules',
  hotUpdate({ file, modules }) {
    if (!file.endsWith('.ts') || !modules.some(({ type }) => type === 'js')) return
    this.environment.hot.send({ type: 'full-reload' })
    return []
  },
}

/** Starts the server. Returns it with the address of the page's document. */
export async function servePage() {
  const [{ createLogger, createServer }, { compileCatalogues }] = await Promise.all([
    import('vite'),
    import('../catalogues/compile.mjs'),
  ])
  compileCatalogues()
  const logger = createLogger('warn')
  const server = await createServer({
    configFile: fileURLToPath(new URL('../page/vite.config.ts', import.meta.url)),
    plugins: [reloadForModules],
    customLogger: {
      ...logger,
      error: (text, options) =>
        logger.error(nameSources(text, server.environments.client), options),
    },
    server: {
      host: '127.0.0.1',
      port: usualPort,
      forwardConsole: { unhandledErrors: true, logLevels: ['error'] },
    },
  })
  await server.listen()
  const { port } = server.httpServer.address()
  return { server, address: `http://127.0.0.1:${port}/index.html` }
}
