import { createHash } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { text } from 'node:stream/consumers'
import type { Platform } from '../platform'
import { createDistribution } from './adapters/distribution'
import { createGroupQuestions } from './groupQuestions'
import { createNotices } from './notices'
import { certificate, workbench } from './papers'
import {
  contract,
  figures,
  fillCatalogue,
  type Group,
  type Message,
  newMessage,
  sampleGroups,
  sampleLeads,
  skills,
} from './samples'

type Arguments = Record<string, unknown>

/** An answer that is no success: its HTTP status, a code and the reason. */
class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    message: string,
  ) {
    super(message)
  }
}

const password = 'partner'
const smsCode = '123456'
const user = {
  id: 'mei',
  account: 'partner',
  name: 'Mei Tan',
  role: 'partner',
  role_label: 'Partner',
  level: 'Silver',
  status: 'active',
}

/** Always the same one, so that a sign-in outlives a restart of this server. */
const token = `aqo_${createHash('sha256').update(user.account).digest('hex')}`
const grant = () => ({
  token,
  expires_at: new Date(Date.now() + 30 * 86_400_000).toISOString(),
  user,
})

/** The partner platform: one user, deals, and the project groups in which people work on them. */
export function createAqoSite(): Platform {
  const groups = sampleGroups()
  const leads = sampleLeads()
  const notices = createNotices()
  const distribution = createDistribution()
  const questions = createGroupQuestions(say)
  const wxTickets = new Map<unknown, string>()
  let signedOut = false

  const findGroup = (id: unknown): Group => {
    const group = groups.find((group) => group.id === id)
    if (!group) throw new Refusal(404, 'not_found', 'There is no such project group')
    return group
  }

  const signInTools: Record<string, (input: Arguments) => unknown> = {
    'auth.token': (input) => {
      if (input.account !== user.account || input.password !== password) {
        throw new Refusal(401, 'invalid_credentials', 'Wrong account or password')
      }
      signedOut = false
      return grant()
    },
    'auth.sms.send': () => ({ dev: true, msg: `The code is ${smsCode}` }),
    'auth.token.sms': ({ code }) => {
      if (code !== smsCode) throw new Refusal(401, 'invalid_credentials', 'Wrong code')
      signedOut = false
      return grant()
    },
    'auth.wx.create': () => {
      const ticket = `ticket-${wxTickets.size + 1}`
      wxTickets.set(ticket, 'waiting')
      return { ticket, qr: `https://aqo.example/wx/${ticket}` }
    },
    'auth.wx.poll': ({ ticket }) => {
      const status = wxTickets.get(ticket) ?? 'expired'
      if (status !== 'ok') return { status }
      signedOut = false
      return grant()
    },
  }

  const tools: Record<string, (args: Arguments) => unknown> = {
    'auth.logout': () => {
      signedOut = true
    },
    'auth.refresh': grant,
    ...notices.tools,
    ...questions.tools,
    workbench_menu: () => workbench,
    certificate: () => certificate,
    qem_ping: () => {},
    skill_list: () => ({ skills }),
    skill_run: ({ name, input = '' }) => {
      const skill = skills.find((skill) => skill.name === name)
      if (!skill) throw new Refusal(404, 'not_found', `There is no skill "${name}"`)
      return { text: `${skill.desc}\n${input}` }
    },
    whoami: () => ({ user: { nature: 'company', level_code: 'S', ...user } }),

    im_sync: () => ({
      me: user.id,
      conversations: [...groups].sort((a, b) => rank(b) - rank(a)).map(toConversation),
    }),
    im_read: ({ conv_id, seq }) => {
      findGroup(conv_id).read_seq = Number(seq)
    },
    im_pin: ({ conv_id, pinned }) => {
      const group = findGroup(conv_id)
      if (group.system_pinned) throw new Refusal(409, 'system_pinned', 'The platform pinned it')
      group.pinned = pinned === '1'
    },
    im_search: ({ q, limit }) => ({
      hits: groups
        .flatMap(({ messages }) => messages)
        .filter(({ body }) => includes(body, q))
        .slice(0, Number(limit))
        .map(({ conversation_id, seq, created_at, sender_uid, sender_name, body }) => ({
          conv_id: conversation_id,
          seq,
          at: created_at,
          sender_uid,
          sender_name,
          preview: body,
        })),
    }),
    list_my_leads: ({ q }) => ({
      leads: leads.filter((lead) => !q || Object.values(lead).some((text) => includes(text, q))),
    }),
  }

  function toConversation({ messages, read_seq, ...group }: Group) {
    const lead = leads.find(({ id }) => id === group.lead_id)
    return {
      ...group,
      last_seq: messages.length,
      last_msg: messages.at(-1) ?? null,
      unread: messages.length - Math.min(read_seq, messages.length),
      lead_customer: lead?.customer ?? '',
      stage_label: lead?.stage ?? '',
      task_tag: '',
    }
  }

  async function callTool(request: IncomingMessage): Promise<unknown> {
    const { tool, args = {}, input = {} } = JSON.parse(await text(request))
    if (signInTools[tool]) return signInTools[tool](input)
    if (signedOut || request.headers['x-api-token'] !== token) {
      throw new Refusal(401, 'not_logged_in', 'Sign in first')
    }
    const answer = tools[tool]
    if (!answer) throw new Refusal(404, 'unknown_tool', `There is no tool "${tool}" here`)
    return answer(args)
  }

  const groupOf = ({ searchParams }: URL) => findGroup(searchParams.get('group') ?? 'group-1')
  const textOf = ({ searchParams }: URL) => searchParams.get('text') ?? 'Is anybody there?'

  /** Somebody scans the code of a ticket; of every one when none is named. */
  function scan({ searchParams }: URL): void {
    const scanned = searchParams.get('ticket')
    const status = searchParams.get('status') ?? 'ok'
    for (const ticket of wxTickets.keys()) {
      if (!scanned || ticket === scanned) wxTickets.set(ticket, status)
    }
  }

  const pages: Record<string, (url: URL) => unknown> = {
    '/say': (url) => say(groupOf(url), 'Ada Brandt', textOf(url)),
    '/ask': (url) => questions.ask(groupOf(url), textOf(url)),
    '/user': ({ searchParams }) => Object.assign(user, Object.fromEntries(searchParams)),
    '/notify': notices.add,
    '/scan': scan,
    '/publish': distribution.publish,
    '/skills': ({ searchParams }) => fillCatalogue(Number(searchParams.get('count'))),
    // Where people get a token to paste.
    '/profile.php': () => ({ token }),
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
      else if (request.headers.authorization !== `Bearer ${token}`) response.writeHead(401).end()
      else response.end(contract)
    },
  }
}

/** Lets somebody write to a group. */
function say({ id, messages }: Group, name: string, text: string): Message {
  const message = newMessage(id, messages.length + 1, name, text)
  messages.push(message)
  return message
}

const rank = ({ system_pinned, pinned }: Group) => (system_pinned ? 2 : pinned ? 1 : 0)

const includes = (text: string, part: unknown) =>
  text.toLowerCase().includes(String(part).toLowerCase())

async function answerWith(response: ServerResponse, result: Promise<unknown>): Promise<void> {
  response.setHeader('Content-Type', 'application/json')
  try {
    response.end(JSON.stringify({ ok: true, data: (await result) ?? {} }))
  } catch (error) {
    const { status = 400, code = 'bad_request', message } = error as Partial<Refusal>
    response.writeHead(status).end(JSON.stringify({ ok: false, code, error: message }))
  }
}
