/*
 * Invites people into a group by phone in two steps. `im_invite` records the pair of group and
 * phone, and `im_invite_confirm` adds the member only for a recorded pair and the right code. A
 * user who invites again within a minute must first solve a picture from `im_captcha`.
 */
import { type User, users } from '../users'
import { type Group, toMember } from './groups'
import type { Tool } from './teamChat'

export const smsCode = '123456'

/** A code requested this soon after the last one requires a captcha. */
const captchaAfterMs = 60_000

/** Phone numbers with this prefix have no account. */
const unknownPrefix = '139'

const picture = (text: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="100" height="36">
<rect width="100" height="36" fill="#eef2ff"/>
<path d="M0 24 Q25 4 50 20 T100 12" stroke="#93a5cf" fill="none"/>
<text x="14" y="26" font-family="monospace" font-size="24" letter-spacing="4">${text}</text>
</svg>`

export function createInvitations(findGroup: (id: unknown) => Group): Record<string, Tool> {
  const lastCodes = new Map<string, number>()
  const captchas = new Map<string, string>()
  const invited = new Set<string>()

  const nameOf = (phone: string) =>
    users.find((user) => user.phone === phone)?.name ?? `Guest ${phone.slice(-4)}`

  // A user without an earlier code counts from time 0 and needs no captcha. After a code at
  // 12:00:00, a request at 12:00:40 needs one and a request at 12:01:10 does not.
  const isSuspicious = ({ id }: User) => Date.now() - (lastCodes.get(id) ?? 0) < captchaAfterMs

  return {
    im_captcha: (_args, { id }) => {
      const text = Math.random().toString(36).slice(2, 6).toUpperCase()
      captchas.set(id, text)
      return { svg: Buffer.from(picture(text)).toString('base64') }
    },
    im_invite: ({ conv_id, phone, captcha }, user) => {
      // Called only for its error: an unknown group is refused before anything is recorded.
      findGroup(conv_id)
      if (isSuspicious(user)) {
        if (!captcha) return { ok: false, code: 'need_captcha', msg: 'Type what the picture shows' }
        const expected = captchas.get(user.id)
        // Removed before the comparison, so a picture allows one attempt; after a wrong answer the
        // user needs a new one.
        captchas.delete(user.id)
        if (captcha !== expected) return { ok: false, code: 'captcha_wrong', msg: 'Not quite' }
      }
      if (String(phone).startsWith(unknownPrefix)) return { ok: false, code: 'not_registered' }
      // Reached only when the request is accepted, so refused ones do not prolong the wait.
      lastCodes.set(user.id, Date.now())
      invited.add(`${conv_id} ${phone}`)
      return { ok: true, name: nameOf(String(phone)), phone, dev: true }
    },
    im_invite_confirm: ({ conv_id, phone, code }) => {
      const { members } = findGroup(conv_id)
      if (!invited.has(`${conv_id} ${phone}`)) {
        return { ok: false, code: 'not_invited', msg: 'No code was sent for this group' }
      }
      if (code !== smsCode) return { ok: false, code: 'wrong_code', msg: 'That is not the code' }
      const member = toMember(nameOf(String(phone)))
      // The uid derives from the name, so confirming the same phone again adds no second member.
      if (!members.some(({ uid }) => uid === member.uid)) members.push(member)
      return { ok: true, name: member.name }
    },
  }
}
