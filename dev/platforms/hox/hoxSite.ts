/*
 * Answers a few fixed JSON routes for a client that signs in, fetches a menu and asks after an
 * agent. Signing in hands out a constant secret, and the later requests are compared with that
 * same constant, so no session is kept between them. Paths are compared without their query.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { homedir } from 'node:os'
import { text } from 'node:stream/consumers'
import type { Platform } from '../platform'

const account = 'partner'
const password = 'partner'
const secret = 'partner'

const menu = {
  view: 'build',
  role: 'engineer',
  sections: [
    {
      key: 'decide',
      title: 'Decisions',
      items: [
        { path: '/chat', label: 'Questions', icon: 'chat' },
        { path: '/reports', label: 'Reports', icon: 'report' },
      ],
    },
    {
      key: 'data',
      title: 'Data',
      items: [{ path: '/devices', label: 'Devices', icon: 'cpu' }],
    },
  ],
}

/**
 * A field-delivery site on the port where Qem looks for sites. Its agent backend has to be started
 * separately: the site only imitates the status page and the check of the secret.
 */
export const hoxSite: Platform = {
  name: 'hox',
  port: 18_080,
  answer(request, response) {
    const { pathname } = new URL(request.url ?? '/', 'http://localhost')
    if (pathname === '/qem/status') answer(response, 200, { status: 'ok' })
    else if (pathname === '/qem/acp') {
      // The secret comes in a header of its own here, while the menu wants it as a bearer token. A
      // right secret gives 406 and not a success, so a caller can still tell it from a wrong one,
      // which gives 401.
      answer(response, request.headers['x-secret-key'] === secret ? 406 : 401, {})
    } else if (pathname === '/context/v1/auth/desktop') void signIn(request, response)
    else if (pathname !== '/context/v1/menu') answer(response, 404, {})
    else if (request.headers.authorization === `Bearer ${secret}`) answer(response, 200, menu)
    else answer(response, 401, { detail: 'Unknown secret' })
  },
}

async function signIn(request: IncomingMessage, response: ServerResponse): Promise<void> {
  const given = JSON.parse(await text(request))
  if (given.account !== account || given.password !== password) {
    answer(response, 401, { detail: 'Wrong account or password' })
    return
  }
  const user = { id: 'mei', name: 'Mei Tan', role: 'engineer' }
  // The secret stays the same over restarts, so a client that has stored it need not sign in
  // again. The address in qem_url has another port than this site, which therefore does not get
  // those requests itself.
  answer(response, 200, {
    qem_secret: secret,
    qem_url: 'http://127.0.0.1:3284',
    workdir: homedir(),
    user,
  })
}

function answer(response: ServerResponse, status: number, body: object): void {
  response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body))
}
