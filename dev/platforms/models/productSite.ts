/*
 * Serves a release version and a searchable list of models to pages of any origin. A search
 * filters sampleModels by keyword and then cuts the result to the limit. Two keywords change the
 * behaviour: one fails with 503, the other delays the answer.
 */
import type { ServerResponse } from 'node:http'
import { setTimeout } from 'node:timers/promises'
import type { Platform } from '../platform'
import { sampleModels } from './sampleModels'

const slowMs = 3000

/** The part of the product's website that lists local models. */
export const productSite: Platform = {
  name: 'product site',
  port: 4803,
  environment: (address) => ({ QEM_PRODUCT_SITE: address }),
  async answer(request, response) {
    const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost')
    response.setHeader('Access-Control-Allow-Origin', '*')
    if (pathname === '/tyv/release.json') return sendJson(response, { version: 'v0.10.0' })
    if (pathname !== '/tyv/models') return response.writeHead(404).end()
    const keyword = searchParams.get('keyword')?.toLowerCase() ?? ''
    if (keyword === 'down') return response.writeHead(503).end()
    // After the pause the search goes on as usual, so this keyword also finds the model try-slow.
    if (keyword === 'slow') await setTimeout(slowMs)
    const models = sampleModels.filter(({ name, caps }) =>
      [name, ...caps].some((text) => text.toLowerCase().includes(keyword)),
    )
    // The caller has to send a limit: without one, Number(null) is 0 and the list is empty.
    sendJson(response, { models: models.slice(0, Number(searchParams.get('limit'))) })
  },
}

function sendJson(response: ServerResponse, value: object): void {
  response.setHeader('Content-Type', 'application/json').end(JSON.stringify(value))
}
