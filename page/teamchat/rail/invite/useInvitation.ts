/*
 * Runs an invitation in two steps, `send` and then `confirm`, on a store kept outside React. Each
 * group has one store per user, found again at every render, so closing the dialog loses nothing.
 * Both steps check the input first and report a mistake without a request; valid input goes
 * through `work`, which handles the busy flag and failures. `takeAnswer` then turns the platform's
 * answer into state, which may demand a captcha and loads its picture at once.
 */
import { useIntl } from 'react-intl'
import { isMobileNumber, normalizeMobileNumber } from '../../../core/aqo/mobileNumber'
import { getAqoUserId } from '../../../core/aqo/useAqoStatus'
import { createStore, useStore } from '../../../core/store'
import { describeFailure } from '../../client/failure'
import type { InviteAnswer } from '../../client/records'
import { colabInviteMessages as messages } from './messages'

export interface InvitationActions {
  inviteSend: (phone: string, captcha: string) => Promise<InviteAnswer>
  inviteConfirm: (phone: string, code: string) => Promise<InviteAnswer>
  /** The captcha's picture as Base64 text; empty when there is none. */
  fetchCaptcha: () => Promise<string>
}

interface Fields {
  phone: string
  captcha: string
  code: string
}

interface State extends Fields {
  /** True when the platform demands a captcha before it sends another code. */
  needsCaptcha: boolean
  picture: string
  isWorking: boolean
  /** Recipient of the last code. */
  sent?: Pick<InviteAnswer, 'name' | 'phone' | 'dev'>
  error: string
  isUnregistered: boolean
}

/**
 * Also the state to return to after success. `sent` is listed although undefined, because updates
 * are partial and a key left out would keep its old value.
 */
const start: State = {
  phone: '',
  captcha: '',
  code: '',
  needsCaptcha: false,
  picture: '',
  isWorking: false,
  sent: undefined,
  error: '',
  isUnregistered: false,
}

const createInvitation = () => createStore(start)
const invitations = new Map<string, ReturnType<typeof createInvitation>>()

/**
 * The user's invitation to a group. It outlives the rail, which may be closed while the user asks
 * the invited person for the code.
 */
function findInvitation(group: string) {
  // Includes the user, so that another account doesn't find this one's phone number and code in
  // the same group.
  const key = `${getAqoUserId()}.${group}`
  const invitation = invitations.get(key) ?? createInvitation()
  invitations.set(key, invitation)
  return invitation
}

const codePattern = /^\d{6}$/

/** Invites somebody to a group: a code goes to their phone, and the inviting user enters it. */
export function useInvitation(group: string, actions: InvitationActions, onDone: () => void) {
  const intl = useIntl()
  const { formatMessage } = intl
  const invitation = findInvitation(group)
  const state = useStore(invitation)
  const change = invitation.set
  // Normalized for checks and requests only; the field keeps the text as typed.
  const phone = normalizeMobileNumber(state.phone)

  async function refreshCaptcha() {
    try {
      // A new picture makes the typed text worthless, so both change together. If loading fails,
      // the old ones stay.
      change({ picture: await actions.fetchCaptcha(), captcha: '' })
    } catch {
      change({ error: formatMessage(messages.inviteCaptchaFailed) })
    }
  }

  // Clears the previous error before the request and resets the flag even after a failure, because
  // the failure is caught first and becomes the error text.
  async function work(task: () => Promise<void>) {
    change({ isWorking: true, error: '' })
    await task().catch((error) => change({ error: describeFailure(error, intl) }))
    change({ isWorking: false })
  }

  // `code` here is the platform's reason for a refusal, not the digits from the phone. What
  // remains in `sent` names the recipient.
  async function takeAnswer({ ok, code, msg, ...sent }: InviteAnswer) {
    if (ok) {
      change({ sent, needsCaptcha: false, picture: '', captcha: '', isUnregistered: false })
    } else if (code === 'need_captcha' || code === 'captcha_wrong') {
      const error = msg || formatMessage(messages.inviteCaptchaNeeded)
      change({ needsCaptcha: true, error, isUnregistered: false })
      // Awaited, so the form stays busy until the picture has been loaded or has failed.
      await refreshCaptcha()
    } else if (code === 'not_registered') {
      change({ isUnregistered: true })
    } else {
      change({ error: msg || formatMessage(messages.inviteSendFailed) })
    }
  }

  return {
    ...state,
    setField: (name: keyof Fields, value: string) => change({ [name]: value }),
    refreshCaptcha,

    /** For a reopened dialog: clears the errors but keeps the input. */
    forgetErrors: () => change({ error: '', isUnregistered: false }),

    async send() {
      // Empty unless the platform has asked for a captcha; otherwise ` ab1c ` goes out as `AB1C`.
      const captcha = state.needsCaptcha ? state.captcha.trim().toUpperCase() : ''
      if (!isMobileNumber(phone)) {
        change({ error: formatMessage(messages.invitePhoneInvalid) })
      } else if (state.needsCaptcha && !captcha) {
        change({ error: formatMessage(messages.inviteCaptchaRequired) })
        // Makes up for a picture that failed to load earlier, as there would be nothing to read.
        if (!state.picture) await refreshCaptcha()
      } else {
        await work(async () => takeAnswer(await actions.inviteSend(phone, captcha)))
      }
    },

    async confirm() {
      const code = state.code.trim()
      if (!codePattern.test(code)) {
        return change({ error: formatMessage(messages.inviteCodeInvalid) })
      }
      await work(async () => {
        const { ok, msg } = await actions.inviteConfirm(phone, code)
        if (!ok) return change({ error: msg || formatMessage(messages.inviteCodeWrong) })
        // Empties the invitation before the caller is told, so the next one for this group starts
        // blank.
        change(start)
        onDone()
      })
    },
  }
}

export type Invitation = ReturnType<typeof useInvitation>
