/*
 * Presents the signed-in account: name, state, a row of facts, the expiry of the token and a
 * log-out button. The account's status decides what follows the facts: a warning while pending,
 * the reason when rejected, the partner tools when active. The panel fetches nothing itself;
 * status and user come from the parent, and logging out merely asks the host.
 */
import { CircleAlert, CircleCheck, Clock, LoaderCircle } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { AqoStatus, AqoUser } from '../../../../../bridge/records/aqo'
import { aqoRoleLabel } from '../../../../core/aqo/displayName'
import { getErrorMessage } from '../../../../core/errors'
import { BusyButton } from '../../../../ui/BusyButton'
import { Card } from '../../../../ui/Card'
import { withLabel } from '../../../../ui/joinTexts'
import { showErrorToast, showSuccessToast } from '../../../../ui/toasts/showToast'
import { aqoHostLabel } from '../../../adapters/serverAddress'
import { Warning } from '../../Warning'
import { aqoAccountMessages as messages } from '../messages'
import { PartnerTools } from './PartnerTools'

/**
 * `Record` over the non-null login methods makes the compiler demand a label when a method is
 * added. The labels are Chinese in every locale, which is why the values below are marked
 * `lang="zh"`.
 */
const loginMethods: Record<NonNullable<AqoStatus['loginMethod']>, string> = {
  password: '账号密码',
  sms: '短信验证码',
  wechat: '微信扫码',
  token: '令牌',
}

/** Id of the notice about a log-out, so that the next sign-in can dismiss it. */
export const logoutToastId = 'aqo-logged-out'

/** The signed-in user, the state of their account and the tools for it. */
export function IdentityPanel({ status, user }: { status: AqoStatus; user: AqoUser }) {
  const intl = useIntl()
  const { formatMessage, formatDate } = intl
  const { server, loginMethod, tokenExpiresAt = '' } = status
  // A missing expiry is read as an empty string, which parses to NaN like any malformed date. The
  // line about the expiry is then left out instead of showing an invalid date.
  const expiry = Date.parse(tokenExpiresAt)
  // Pairs of label and value; those whose value is undefined or empty are skipped when rendering.
  // A missing login method thus removes its row.
  const facts = [
    [messages.roleLabel, aqoRoleLabel(user)],
    [messages.loginMethodLabel, loginMethod && loginMethods[loginMethod]],
    [messages.levelLabel, user.level],
    [messages.ratingLabel, user.rating],
  ] as const

  return (
    <Card className="px-4">
      <header className="flex flex-wrap items-center gap-x-3 gap-y-1">
        <h3 className="font-medium text-lg">{user.name || user.account || '—'}</h3>
        <AqoStatusChip status={user.status} />
        <span className="text-sm text-text-quiet">{aqoHostLabel(server)}</span>
      </header>
      <dl className="flex flex-wrap gap-2">
        {facts.map(
          ([label, value]) =>
            value !== undefined &&
            value !== '' && (
              <div
                key={label.id}
                className="rounded-md bg-background-secondary px-2 py-1 text-xs [&>*]:inline"
              >
                <dt className="text-text-quiet">{withLabel(intl, formatMessage(label))}</dt>
                <dd lang="zh">{value}</dd>
              </div>
            ),
        )}
      </dl>
      {!Number.isNaN(expiry) && (
        <p className="text-text-quiet text-xs">
          {formatMessage(messages.expiresAt, { date: formatDate(expiry) })}
        </p>
      )}
      {user.status === 'pending' && <Warning>{formatMessage(messages.restrictedPending)}</Warning>}
      {user.status === 'rejected' && (
        <p className="rounded-md border border-border-danger p-3 text-sm text-text-danger">
          {formatMessage(messages.restrictedRejected, { reason: user.reject_reason || '—' })}
        </p>
      )}
      {user.status === 'active' && <PartnerTools user={user} server={server} />}
      <LogOutButton />
    </Card>
  )
}

/**
 * Icon, text and colour by account status. Each key must be a value that `AqoStatusChip` can put
 * into `known`.
 */
const chips = {
  rejected: { icon: CircleAlert, text: messages.statusRejected, colour: 'text-text-danger' },
  pending: { icon: Clock, text: messages.statusPending, colour: 'text-text-warning' },
  active: { icon: CircleCheck, text: messages.statusActive, colour: 'text-text-success' },
}

function AqoStatusChip({ status }: Pick<AqoUser, 'status'>) {
  const { formatMessage } = useIntl()
  // Narrows the status to a key of `chips`, so the lookup cannot fail. Whatever is neither
  // rejected nor pending gets the active chip.
  const known = status === 'rejected' || status === 'pending' ? status : 'active'
  const { icon: Icon, text, colour } = chips[known]
  return (
    <span className="flex items-center gap-1 text-xs">
      <Icon aria-hidden className={`size-3.5 ${colour}`} />
      {formatMessage(text)}
    </span>
  )
}

function LogOutButton() {
  const { formatMessage } = useIntl()
  // Covers just the call to the host. It makes the button busy and swaps its text.
  const [isRunning, setIsRunning] = useState(false)

  // Reports the outcome as a toast. The success notice carries a fixed id, by which other code can
  // dismiss it on the next sign-in.
  async function logOut() {
    setIsRunning(true)
    try {
      await hostBridge.aqoLogout()
      showSuccessToast({
        title: formatMessage(messages.logoutDone),
        toastOptions: { toastId: logoutToastId },
      })
    } catch (error) {
      showErrorToast({ title: formatMessage(messages.errGeneric), msg: getErrorMessage(error) })
    }
    // The catch above swallows the failure, so this line runs after either outcome and the button
    // can be used again.
    setIsRunning(false)
  }

  return (
    <BusyButton variant="outline" isBusy={isRunning} onClick={logOut} className="self-start">
      {isRunning && <LoaderCircle className="animate-spin" />}
      {formatMessage(isRunning ? messages.loggingOut : messages.logout)}
    </BusyButton>
  )
}
