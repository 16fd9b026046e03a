import type { IncomingMessage, ServerResponse } from 'node:http'
import { setTimeout as delay } from 'node:timers/promises'
import type { Platform } from '../platform'
import { certificate, workbench } from './accountPages'
import { createDistribution } from './adapters/distribution'
import { createNotices } from './notices'
import { Refusal } from './refusal'
import { contract, figures, fillCatalogue, sampleLeads, skills } from './samples'
import { smsCode } from './teamChat/invitations'
import { type Arguments, createTeamChat, type Tool } from './teamChat/teamChat'
import { tokenOf, type User, users } from './users'

const password = 'partner'

const grant = (user: User) => ({
  token: tokenOf(user),
  expires_at: new Date(Date.now() + 30 * 86_400_000).toISOString(),
  user,
})

/** The partner platform, with its users, deals and project groups. */
export function createAqoSite(): Platform {
  const teamChat = createTeamChat(sampleLeads())
  const notices = createNotices()
  const distribution = createDistribution()
  const wxTickets = new Map<unknown, string>()
  const signedOut = new Set<User>()
  /** Tool name to the number of its next calls that fail. */
  const failures = new Map<string, number>()
  /** Speed limit for uploads. 0 means none. */
  let bytesPerSecond = 0

  function signIn(user: User) {
    signedOut.delete(user)
    return grant(user)
  }

  const signInTools: Record<string, (input: Arguments) => unknown> = {
    'auth.token': (input) => {
      const user = users.find(({ account }) => account === input.account)
      if (!user || input.password !== password) {
        throw new Refusal(401, 'invalid_credentials', 'Wrong account or password')
      }
      return signIn(user)
    },
    'auth.sms.send': () => ({ dev: true, msg: `The code is ${smsCode}` }),
    'auth.token.sms': ({ phone, code }) => {
      if (code !== smsCode) throw new Refusal(401, 'invalid_credentials', 'Wrong code')
      return signIn(users.find((user) => user.phone === phone) ?? users[0])
    },
    'auth.wx.create': () => {
      const ticket = `ticket-${wxTickets.size + 1}`
      wxTickets.set(ticket, 'waiting')
      return { ticket, qr: `https://aqo.example/wx/${ticket}` }
    },
    'auth.wx.poll': ({ ticket }) => {
      const status = wxTickets.get(ticket) ?? 'expired'
      return status === 'ok' ? signIn(users[0]) : { status }
    },
  }

  const tools: Record<string, Tool> = {
    'auth.logout': (_args, user) => {
      signedOut.add(user)
    },
    'auth.refresh': (_args, user) => grant(user),
    ...notices.tools,
    ...teamChat.tools,
    workbench_menu: () => workbench,
    certificate: () => certificate,
    skill_list: () => ({ skills }),
    skill_run: ({ name, input = '' }) => {
      const skill = skills.find((skill) => skill.name === name)
      if (!skill) throw new Refusal(404, 'not_found', `There is no skill "${name}"`)
      return { text: `${skill.desc}\n${input}` }
    },
    whoami: (_args, user) => ({ user: { nature: 'company', level_code: 'S', ...user } }),
  }

  async function readBody(request: IncomingMessage): Promise<string> {
    const chunks: Buffer[] = []
    for await (const chunk of request) {
      chunks.push(chunk)
      if (bytesPerSecond > 0) await delay((chunk.length / bytesPerSecond) * 1000)
    }
    return Buffer.concat(chunks).toString()
  }

  async function callTool(request: IncomingMessage): Promise<unknown> {
    const { tool, args = {}, input = {} } = JSON.parse(await readBody(request))
    const left = failures.get(tool) ?? 0
    failures.set(tool, left - 1)
    if (left > 0) throw new Refusal(503, 'out_of_order', 'The platform is out of order')
    if (signInTools[tool]) return signInTools[tool](input)
    const user = users.find((user) => tokenOf(user) === request.headers['x-api-token'])
    if (!user || signedOut.has(user)) throw new Refusal(401, 'not_logged_in', 'Sign in first')
    const answer = tools[tool]
    if (!answer) throw new Refusal(404, 'unknown_tool', `There is no tool "${tool}" here`)
    return answer(args, user)
  }

  /** Simulates scanning the QR code of one ticket, or of all when none is named. */
  function scan({ searchParams }: URL): void {
    const scanned = searchParams.get('ticket')
    const status = searchParams.get('status') ?? 'ok'
    for (const ticket of wxTickets.keys()) {
      if (!scanned || ticket === scanned) wxTickets.set(ticket, status)
    }
  }

  const pages: Record<string, (url: URL) => unknown> = {
    ...teamChat.pages,
    '/user': ({ searchParams }) => Object.assign(users[0], Object.fromEntries(searchParams)),
    '/notify': notices.add,
    '/scan': scan,
    '/publish': distribution.publish,
    '/skills': ({ searchParams }) => fillCatalogue(Number(searchParams.get('count'))),
    // The page from which users copy their token.
    '/profile.php': () => ({ token: tokenOf(users[0]) }),
    '/fail': ({ searchParams }) => {
      failures.set(searchParams.get('tool') ?? 'im_send', Number(searchParams.get('times') ?? 1))
    },
    '/line': ({ searchParams }) => {
      bytesPerSecond = Number(searchParams.get('speed') ?? 0)
    },
  }

  return {
    name: 'aqo',
    port: 4802,
    answer(request, response) {
      const url = new URL(request.url ?? '/', 'http://localhost')
      const page = pages[url.pathname]
      if (url.pathname === '/api') answerWith(response, callTool(request))
      else if (url.pathname.startsWith('/mcp/dist/')) distribution.answer(request, response)
      else if (page) answerWith(response, Promise.resolve(url).then(page))
      else if (url.pathname === '/dash_ping') response.end(JSON.stringify(figures))
      else if (url.pathname !== '/partner/contract') response.writeHead(404).end()
      else if (!users.some((user) => request.headers.authorization === `Bearer ${tokenOf(user)}`))
        response.writeHead(401).end()
      else response.end(contract)
    },
  }
}

async function answerWith(response: ServerResponse, result: Promise<unknown>): Promise<void> {
  response.setHeader('Content-Type', 'application/json')
  try {
    response.end(JSON.stringify({ ok: true, data: (await result) ?? {} }))
  } catch (error) {
    const { status = 400, code = 'bad_request', message } = error as Partial<Refusal>
    response.writeHead(status).end(JSON.stringify({ ok: false, code, error: message }))
  }
}
