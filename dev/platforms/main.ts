/*
 * Starts the platforms one after another, prints their addresses, and ends with a shell command
 * that starts Qem against them. The variables in that command can only be collected after a
 * platform listens, because they are derived from its address.
 */
import { createAqoSite } from './aqo/aqoSite'
import { hoxSite } from './hox/hoxSite'
import { createModelService } from './models/modelService'
import { productSite } from './models/productSite'
import { type Platform, servePlatform } from './platform'
import { releaseSite } from './releases/releaseSite'
import { createVoiceGateway } from './voice/voiceGateway'

const platforms: Platform[] = [
  releaseSite,
  createAqoSite(),
  hoxSite,
  productSite,
  createModelService(),
  createVoiceGateway(),
]

async function serveAll(): Promise<void> {
  const variables: string[] = []
  for (const platform of platforms) {
    const { address } = await servePlatform(platform, platform.port)
    console.log(`${platform.name}: ${address}`)
    for (const [name, value] of Object.entries(platform.environment?.(address) ?? {})) {
      // The quotes keep a shell from interpreting characters in the value, such as the question
      // mark in the address of the release manifest.
      variables.push(`${name}='${value}'`)
    }
  }
  console.log(`\nStart Qem on them with:\n${variables.join(' \\\n')} npm start`)
}

serveAll().catch((error: unknown) => {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
})
