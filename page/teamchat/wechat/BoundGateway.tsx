import { type ReactNode, useState } from 'react'
import { useIntl } from 'react-intl'
import type { GatewayInfo } from '../../../protocol/records/gateways'
import { BusyButton } from '../../ui/BusyButton'
import { wechatSectionMessages as messages } from './messages'
import type { WechatGateway } from './useWechatGateway'

const tips = [messages.tipMessages, messages.tipFiles, messages.tipHandoff, messages.tipHandoffBusy]

interface Props {
  wechat: WechatGateway
  gateway: GatewayInfo
}

/** The bound WeChat account: how to use it, its status and the actions for it. */
export function BoundGateway({ wechat, gateway: { running, info = {} } }: Props) {
  const { formatMessage } = useIntl()
  const { isBusy, start, stop, rebind } = wechat
  const isExpired = info.session_expired === 'true'
  const status = isExpired
    ? messages.sessionExpired
    : running
      ? messages.statusRunning
      : messages.statusStopped
  return (
    <>
      <section className="w-full rounded-lg bg-background-secondary p-4">
        <h3>{formatMessage(messages.usageTipsTitle)}</h3>
        <ul className="mt-2 flex list-disc flex-col gap-1.5 pl-5 text-text-quiet">
          {tips.map((tip) => (
            <li key={tip.id}>{formatMessage(tip)}</li>
          ))}
        </ul>
      </section>
      {isExpired && (
        <section className="w-full rounded-lg border border-border-warning bg-background-warning/15 p-4">
          <h3>{formatMessage(messages.sessionExpired)}</h3>
          <p className="mt-1 text-text-quiet">{formatMessage(messages.sessionExpiredHelp)}</p>
        </section>
      )}
      <dl className="grid grid-cols-[auto_1fr] gap-x-6 gap-y-2">
        <Row title={formatMessage(messages.gatewayStatus)}>
          <span data-testid="wechat-gateway-status">{formatMessage(status)}</span>
        </Row>
        {info.account_id && (
          <Row title={formatMessage(messages.boundAccount)}>
            <code>{info.account_id}</code>
          </Row>
        )}
        {info.last_error && !isExpired && (
          <Row title={formatMessage(messages.lastError)}>
            <span className="text-text-danger">{info.last_error}</span>
          </Row>
        )}
      </dl>
      <div className="flex flex-wrap gap-2">
        {!isExpired && (
          <BusyButton variant="outline" isBusy={isBusy} onClick={running ? stop : start}>
            {formatMessage(running ? messages.stopGateway : messages.startGateway)}
          </BusyButton>
        )}
        <UnbindButton wechat={wechat} />
        <BusyButton variant="outline" isBusy={isBusy} onClick={rebind}>
          {formatMessage(messages.rebind)}
        </BusyButton>
      </div>
    </>
  )
}

const Row = ({ title, children }: { title: string; children: ReactNode }) => (
  <>
    <dt className="text-text-quiet">{title}</dt>
    <dd className="[overflow-wrap:anywhere]">{children}</dd>
  </>
)

/** Unbinds on the second press. A double click counts as one, and losing the focus cancels it. */
function UnbindButton({ wechat: { isBusy, unbind } }: Pick<Props, 'wechat'>) {
  const { formatMessage } = useIntl()
  const [isArmed, setIsArmed] = useState(false)

  function press() {
    setIsArmed(!isArmed)
    if (isArmed) void unbind()
  }
  return (
    <BusyButton
      data-testid="wechat-unbind-button"
      variant={isArmed ? 'destructive' : 'outline'}
      isBusy={isBusy}
      onClick={press}
      onBlur={() => setIsArmed(false)}
    >
      {formatMessage(isArmed ? messages.confirmUnbind : messages.unbind)}
    </BusyButton>
  )
}
