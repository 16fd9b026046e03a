import { networkInterfaces } from 'node:os'
import type { HoxDiscovery, HoxSite } from '../../bridge/records/hox'
import { parseRecord } from '../records'
import { callServer } from '../web/callServer'
import { parseHoxSiteUrl } from './siteUrl'

type Candidate = HoxDiscovery['candidates'][number]

const workers = 48
const wholeSearchMs = 20_000
const oneProbeMs = 600

/** Ports and paths where sites usually listen. */
const places = [':8098', ':3284', ':8098/qem', ':18080/qem', ':18080']

/** Finds sites on this computer and in its local networks, fastest first. */
export async function discoverHoxSites(hosts = listNeighbours()): Promise<Candidate[]> {
  const bases = hosts.flatMap((host) => places.map((place) => `http://${host}${place}`)).values()
  const deadline = AbortSignal.timeout(wholeSearchMs)
  const found = new Map<string, Candidate>()
  const search = async () => {
    for (const base of bases) {
      if (deadline.aborted) return
      const candidate = await probe(base, deadline)
      if (!candidate) continue
      const known = found.get(candidate.qemBase)
      if (!known || candidate.latencyMs < known.latencyMs) found.set(candidate.qemBase, candidate)
    }
  }
  await Promise.all(Array.from({ length: workers }, search))
  return [...found.values()].sort((a, b) => a.latencyMs - b.latencyMs)
}

/** This computer and all addresses of its local /24 networks. */
export function listNeighbours(interfaces = networkInterfaces()): string[] {
  const networks = Object.values(interfaces)
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => address.replace(/\.\d+$/, ''))
  const numbers = Array.from({ length: 254 }, (_, index) => index + 1)
  return [
    '127.0.0.1',
    ...[...new Set(networks)].flatMap((network) => numbers.map((number) => `${network}.${number}`)),
  ]
}

async function probe(base: string, deadline: AbortSignal): Promise<Candidate | undefined> {
  const site: HoxSite = parseHoxSiteUrl(base)
  // Node may garbage-collect an `AbortSignal.timeout` that only `AbortSignal.any` refers to.
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), oneProbeMs)
  const signal = AbortSignal.any([deadline, limit.signal])
  const startTime = performance.now()
  try {
    for (const address of [`${base}/status`, `${site.hoxBase}/desk/status`]) {
      if (await hasStatus(address, signal)) {
        return { ...site, latencyMs: Math.round(performance.now() - startTime) }
      }
    }
    return undefined
  } finally {
    clearTimeout(timer)
  }
}

async function hasStatus(address: string, signal: AbortSignal): Promise<boolean> {
  try {
    const { ok, header, text } = await callServer(address, { signal })
    if (!ok || !header('content-type')?.includes('application/json')) return false
    const { status, service } = parseRecord(text)
    return [status, service].some((name) => typeof name === 'string')
  } catch {
    return false
  }
}
