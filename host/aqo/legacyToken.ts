import { parse } from 'yaml'
import * as buildSettings from '../../bridge/buildSettings'
import { readConfigYaml } from '../backend/configYaml'
import { isRecord } from '../records'
import { tokenForm } from './signIn'

export interface LegacyToken {
  server: string
  token: string
}

/** Finds the token that older versions stored unencrypted in the backend's configuration. */
export async function findLegacyToken(): Promise<LegacyToken | undefined> {
  try {
    return readLegacyToken((await readConfigYaml())?.content ?? '')
  } catch {
    return undefined
  }
}

function readLegacyToken(configYaml: string): LegacyToken | undefined {
  const config: unknown = parse(configYaml)
  const extensions = isRecord(config) && isRecord(config.extensions) ? config.extensions : {}
  for (const extension of Object.values(extensions)) {
    if (!isRecord(extension) || extension.type !== 'stdio') continue
    const args = (Array.isArray(extension.args) ? extension.args : []).map(String)
    if (![...args, String(extension.cmd)].some((text) => text.includes('aqo-mcp'))) continue

    const envs = isRecord(extension.envs) ? extension.envs : {}
    const variable = (name: string) => String(envs[name] ?? '').trim()
    const token = ['AQO_TOKEN', 'AQO_API_TOKEN'].map(variable).find((text) => tokenForm.test(text))
    if (!token) continue
    const addresses = [
      ...['AQO_API_URL', 'AQO_SERVER', 'AQO_TOKEN_URL'].map(variable),
      ...args.filter((arg) => /\/mcp\/dist\/aqo-mcp-[\d.]+\.tgz$/.test(arg)),
    ]
    const address = addresses.find((text) => /^https?:\/\//i.test(text) && URL.canParse(text))
    return { server: address ? new URL(address).origin : buildSettings.platformUrl, token }
  }
  return undefined
}
