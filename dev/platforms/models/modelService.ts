/*
 * Imitates a local model service with a version, a list of installed models and a download that
 * reports its progress line by line as JSON. A finished download enters the map that the list is
 * read from, so a client can pull a model and then find it installed.
 */
import type { ServerResponse } from 'node:http'
import { json } from 'node:stream/consumers'
import { setTimeout } from 'node:timers/promises'
import type { Platform } from '../platform'

const steps = 40
const usualSeconds = 4
const slowSeconds = 60
const size = 2_400_000_000

/** The program that downloads and runs models on the user's computer. */
export function createModelService(): Platform {
  // Belongs to one call of createModelService and lives in memory, so pulled models are gone after
  // a restart. Pulling a name again replaces its date and adds no second entry.
  const installed = new Map([['qwen3', new Date().toISOString()]])

  /** Some model names simulate errors or a slow download: see README.md. */
  async function pull(name: string, response: ServerResponse): Promise<unknown> {
    if (name === 'try-missing') return response.writeHead(404).end()
    response.setHeader('Content-Type', 'application/x-ndjson')
    const tell = (event: object) => response.write(`${JSON.stringify(event)}\n`)
    const seconds = name === 'try-slow' ? slowSeconds : usualSeconds
    tell({ status: 'reading the manifest' })
    for (let step = 0; step <= steps; step++) {
      // The usual download pauses 100 ms before each report and the slow one 1500 ms. Steps 0 to
      // 40 make 41 pauses, so they take about 4.1 and 61.5 seconds.
      await setTimeout((seconds * 1000) / steps)
      // Step 20 ends here before it reports, so the last progress seen is that of step 19:
      // 1,140,000,000 of 2,400,000,000 bytes.
      if (step === steps / 2 && name === 'try-cut') return response.destroy()
      if (step === steps / 2 && name === 'try-error') {
        // Status 200 went out with the first line, so the failure can only be told in the body.
        return response.end(JSON.stringify({ error: 'the disk is full' }))
      }
      tell({ status: 'downloading', total: size, completed: Math.round((size * step) / steps) })
    }
    // Reached only after the whole loop, so a download that was cut off or failed is not listed as
    // installed.
    installed.set(name, new Date().toISOString())
    tell({ status: 'done' })
    return response.end()
  }

  return {
    name: 'model service',
    port: 1809,
    async answer(request, response) {
      response.setHeader('Access-Control-Allow-Origin', '*')
      response.setHeader('Access-Control-Allow-Headers', 'Content-Type')
      const answers: Record<string, () => unknown> = {
        'GET /api/version': () => response.end(JSON.stringify({ version: '0.9.1' })),
        'GET /api/tags': () => {
          const models = [...installed].map(([name, modified_at]) => ({ name, size, modified_at }))
          response.end(JSON.stringify({ models }))
        },
        'POST /api/pull': async () => {
          const { name } = (await json(request)) as { name: string }
          await pull(name, response)
        },
        'OPTIONS /api/pull': () => response.writeHead(204).end(),
      }
      const answer = answers[`${request.method} ${request.url}`]
      if (answer) await answer()
      else response.writeHead(404).end()
    },
  }
}
