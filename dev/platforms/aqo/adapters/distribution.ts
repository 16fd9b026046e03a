import type { RequestListener } from 'node:http'
import { gzipSync } from 'node:zlib'
import { tar } from '../../tar'
import { adapterScript } from './adapterScript'

const members = { 'aqo-mcp': 'aqoMcp', 'hox-mcp': 'hoxMcp' } as const

/** Serves the MCP adapters for download: a manifest and a package for each version. */
export function createDistribution() {
  const newest: Record<string, string> = { aqoMcp: '0.2.11', hoxMcp: '1.14.0' }
  const broken = new Set<string>()
  const published = new Set(['aqo-mcp-0.2.11', 'hox-mcp-1.14.0'])

  const answer: RequestListener = ({ url = '' }, response) => {
    const file = new URL(url, 'http://localhost').pathname.split('/').at(-1) ?? ''
    const [, name = '', version = ''] = /^([a-z-]+)-([\d.]+)\.tgz$/.exec(file) ?? []
    const release = `${name}-${version}`
    if (file === 'manifest.json') response.end(JSON.stringify(newest))
    else if (!published.has(release)) response.writeHead(404).end()
    else response.end(packAdapter(name, version, broken.has(release)))
  }

  /**
   * Publishes a version of an adapter, such as `?aqo-mcp=0.3.0`. With `fault=broken` its program
   * exits at once.
   */
  function publish({ searchParams }: URL): object {
    for (const [name, member] of Object.entries(members)) {
      const version = searchParams.get(name)
      if (!version) continue
      newest[member] = version
      published.add(`${name}-${version}`)
      if (searchParams.get('fault') === 'broken') broken.add(`${name}-${version}`)
    }
    return newest
  }

  return { answer, publish }
}

function packAdapter(name: string, version: string, isBroken: boolean): Buffer {
  const script = isBroken ? `throw new Error('${name} ${version} is broken')` : undefined
  const files = {
    'package/package.json': JSON.stringify({ name, version, type: 'commonjs' }),
    'package/server.js': script ?? adapterScript({ name, version }),
  }
  return gzipSync(
    tar(Object.entries(files).map(([name, text]) => ({ name, content: Buffer.from(text) }))),
  )
}
