import { once } from 'node:events'
import { writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import { join } from 'node:path'
import { json } from 'node:stream/consumers'
import { expect, onTestFinished, test } from 'vitest'
import { freshFolder, startAgent } from './testAgent'

async function openSession(env: Record<string, string>) {
  const agent = await startAgent({ env })
  onTestFinished(agent.stop)
  const window = await agent.openWindow()
  return { window, session: await window.newSession() }
}

test('a scenario file answers matching prompts, and reports its own errors', async () => {
  const file = join(freshFolder(), 'scenario.yaml')
  writeFileSync(
    file,
    `- when: weather
  steps:
    - title: About {{prompt}}
    - say: It rains.
`,
  )
  const { window, session } = await openSession({ QEM_SCENARIO: file })
  await window.prompt(session, 'The WEATHER, please')
  await window.prompt(session, 'think')
  expect(window.texts()).toEqual([
    'The WEATHER, please',
    'It rains.',
    'think',
    expect.stringContaining('I thought about it'),
  ])
  const { session: info } = await window.call('sessionInfo', { sessionId: session })
  expect(info.title).toBe('About The WEATHER, please')

  writeFileSync(file, '- steps: [{ sing: La la }]')
  await expect(window.prompt(session, 'Hello')).rejects.toMatchObject({
    data: expect.stringContaining('sing'),
  })
})

test('a model endpoint gets the conversation, and its answer is streamed', async () => {
  const requests: unknown[] = []
  const server = createServer(async (request, response) => {
    if (request.url === '/v1/models') {
      response.end(JSON.stringify({ data: [{ id: 'tiny' }] }))
      return
    }
    requests.push(await json(request))
    if (requests.length > 2) {
      response.writeHead(401).end('invalid api key')
      return
    }
    const delta = (delta: object) => `data: ${JSON.stringify({ choices: [{ delta }] })}\n\n`
    const answer = `${delta({ reasoning: 'Hm.' })}${delta({ content: 'Grüß ' })}${delta({ content: 'dich' })}data: [DONE]\n\n`
    // Split in the middle of a character, as networks do.
    const bytes = Buffer.from(answer)
    const cut = bytes.indexOf('ü') + 1
    response.write(bytes.subarray(0, cut), () => response.end(bytes.subarray(cut)))
  }).listen(0, '127.0.0.1')
  await once(server, 'listening')
  onTestFinished(() => {
    server.close()
  })
  const address = server.address()
  const port = typeof address === 'object' ? address?.port : undefined

  const { window, session } = await openSession({ OPENAI_BASE_URL: `http://127.0.0.1:${port}/v1/` })
  await window.prompt(session, 'Hello')
  await window.prompt(session, 'Again')
  expect(window.texts()).toEqual(['Hello', 'Grüß dich', 'Again', 'Grüß dich'])
  expect(requests[1]).toMatchObject({
    model: 'tiny',
    stream: true,
    messages: [
      { role: 'user', content: 'Hello' },
      { role: 'assistant', content: 'Grüß dich' },
      { role: 'user', content: 'Again' },
    ],
  })
  await expect(window.prompt(session, 'Once more')).rejects.toMatchObject({
    data: expect.stringContaining('401 Unauthorized: invalid api key'),
  })
})
