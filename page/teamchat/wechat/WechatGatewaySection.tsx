import { useIntl } from 'react-intl'
import { BusyButton } from '../../ui/BusyButton'
import { ErrorText } from '../../ui/ErrorText'
import { withLabel } from '../../ui/joinTexts'
import { Skeleton } from '../../ui/Skeleton'
import { BoundGateway } from './BoundGateway'
import { wechatSectionMessages as messages } from './messages'
import { QrLoginView } from './QrLoginView'
import { useWechatGateway } from './useWechatGateway'

/** Section that lets the user chat with the agent from WeChat. */
export function WechatGatewaySection() {
  const intl = useIntl()
  const { formatMessage } = intl
  const wechat = useWechatGateway()
  const { gateway, isLoaded, loadError, actionError, isBusy, qr, bind } = wechat
  return (
    <section id="wechat-binding" className="flex flex-col items-start gap-4 text-sm">
      {loadError !== undefined && (
        <ErrorText>
          {withLabel(intl, formatMessage(messages.loadStatusFailed), loadError)}
        </ErrorText>
      )}
      {actionError !== undefined && <ErrorText>{actionError}</ErrorText>}
      {!isLoaded ? (
        <Skeleton className="h-9 w-32" />
      ) : qr.content !== undefined ? (
        <QrLoginView wechat={wechat} content={qr.content} />
      ) : gateway?.configured ? (
        <BoundGateway wechat={wechat} gateway={gateway} />
      ) : (
        <BusyButton data-testid="wechat-bind-button" isBusy={isBusy} onClick={bind}>
          {formatMessage(messages.scanToBind)}
        </BusyButton>
      )}
    </section>
  )
}
