import { describe, expect, test } from 'vitest'
import type { HttpAnswer, HttpGet } from '../backendHttpGet'
import { checkExternalBackend } from './checkExternalBackend'

type Scripted = Partial<HttpAnswer> | Error

/** Mocks a server with answers by address. Answers in a list are sent one after the other. */
function server(answers: Record<string, Scripted | Scripted[] | undefined>) {
  const secretSentTo: string[] = []
  const request: HttpGet = async (url, { headers }) => {
    if (headers?.['X-Secret-Key'] === 'secret') secretSentTo.push(url)
    const scripted = answers[url]
    const answer = Array.isArray(scripted) ? scripted.shift() : scripted
    if (!answer) throw new Error(`net::ERR_NAME_NOT_RESOLVED ${url}`)
    if (answer instanceof Error) throw answer
    return { status: 200, statusText: '', header: () => null, location: null, ...answer }
  }
  return { request, secretSentTo }
}

const redirect = (location: string) => ({ status: 302, location })
const ready = { status: 406, statusText: 'Not Acceptable' }

const check = (
  request: HttpGet,
  baseUrl = 'https://qem.example/',
  pinnedHostname: string | null = null,
) => checkExternalBackend({ baseUrl, serverSecret: 'secret', pinnedHostname, request })

test('the check follows redirects and returns the final ACP address', async () => {
  const { request, secretSentTo } = server({
    'https://qem.example/status': redirect('https://eu.qem.example/site/status'),
    'https://eu.qem.example/site/status': {},
    'https://eu.qem.example/site/acp': redirect('/site/v2/acp'),
    'https://eu.qem.example/site/v2/acp': ready,
  })
  expect(await check(request)).toEqual({
    ok: true,
    acpUrl: 'wss://eu.qem.example/site/v2/acp?token=secret',
    steps: [
      { name: 'URL', ok: true, detail: 'https://qem.example' },
      { name: 'Reachable', ok: true, detail: 'GET /status returned 200.' },
      { name: 'Redirect', ok: true, detail: 'Followed to https://eu.qem.example/site.' },
      { name: 'Secret key', ok: true, detail: 'The backend accepted the secret key.' },
    ],
  })
  expect(secretSentTo).toEqual(['https://eu.qem.example/site/v2/acp'])
})

test('a server that is still starting is asked again', async () => {
  const { request } = server({
    'https://qem.example/status': [new Error('net::ERR_CONNECTION_REFUSED'), { status: 503 }, {}],
    'https://qem.example/acp': ready,
  })
  expect(await check(request)).toMatchObject({ ok: true })
})

describe('the secret is not sent', () => {
  test.each([
    {
      name: 'when /acp leads to another server',
      answers: {
        'https://qem.example/status': {},
        'https://qem.example/acp': redirect('https://evil.example/acp'),
        'https://evil.example/acp': ready,
      },
      failure:
        'Redirect: /status and /acp resolved to different origins (https://qem.example and https://evil.example).',
      failureKind: null,
    },
    {
      name: 'when HTTPS leads to HTTP',
      answers: { 'https://qem.example/status': redirect('http://qem.example/status') },
      failure:
        'Reachable: Redirect from HTTPS to HTTP is not allowed (https://qem.example to http://qem.example).',
      failureKind: 'protocol',
    },
    {
      name: 'when a pinned server leads to another host',
      answers: { 'https://qem.example/status': redirect('https://eu.qem.example/status') },
      pinnedHostname: 'QEM.example',
      failure:
        'Reachable: Redirect to eu.qem.example is not allowed because a certificate fingerprint is configured for qem.example.',
      failureKind: 'protocol',
    },
    {
      name: 'when redirects go round in circles',
      answers: { 'https://qem.example/status': redirect('/status') },
      failure: 'Reachable: Exceeded 5 redirects starting at https://qem.example/status.',
      failureKind: 'protocol',
    },
    {
      name: 'when the host is unknown',
      answers: {},
      failure: 'Reachable: net::ERR_NAME_NOT_RESOLVED https://qem.example/status',
      failureKind: 'unreachable',
    },
  ])('$name', async ({ answers, pinnedHostname, failure, failureKind }) => {
    const { request, secretSentTo } = server(answers)
    const result = await check(request, undefined, pinnedHostname)
    expect(result).toMatchObject({ ok: false, failure, failureKind })
    expect(secretSentTo).toEqual([])
  })
})

test.each([
  {
    answer: { status: 200, statusText: 'OK', header: () => 'none' },
    failure: 'Secret key: GET /acp returned 200 OK, expected 406.',
    failureKind: 'protocol',
  },
  {
    answer: { status: 401, header: () => 'expired' },
    failure:
      'Secret key: The backend rejected the secret key (HTTP 401). It must match QEM_SERVER__SECRET_KEY on the backend. A proxy in front of the backend reported "expired".',
    failureKind: 'unauthorized',
  },
  {
    answer: { status: 403, body: '{"error":{"message":"This site is closed."}}' },
    failure: 'Secret key: This site is closed.',
    failureKind: 'unauthorized',
  },
])('an ACP address that answers $answer.status fails the check', async ({ answer, ...result }) => {
  const { request } = server({
    'https://qem.example/status': {},
    // The first request finds the address, the second one sends the secret.
    'https://qem.example/acp': [{ status: 401 }, answer],
  })
  expect(await check(request)).toMatchObject({ ok: false, ...result })
})

test.each([
  [' ', 'External ACP backend URL is required'],
  ['ftp://qem.example', 'External ACP backend URL must use http: or https:, got ftp:'],
  [
    'https://qem.example/?a=1',
    'External ACP backend URL must not include query parameters or fragments',
  ],
  ['https://qem.example/acp/', 'External ACP backend URL must be the base URL before /acp'],
])('the address "%s" is refused', async (baseUrl, detail) => {
  const result = await check(server({}).request, baseUrl)
  expect(result).toMatchObject({ ok: false, failure: `URL: ${detail}`, failureKind: null })
})
