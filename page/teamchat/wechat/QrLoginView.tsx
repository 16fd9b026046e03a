import { QRCodeSVG } from 'qrcode.react'
import { useIntl } from 'react-intl'
import { BusyButton } from '../../ui/BusyButton'
import { Button } from '../../ui/Button'
import { ErrorText } from '../../ui/ErrorText'
import { wechatSectionMessages as messages } from './messages'
import type { WechatGateway } from './useWechatGateway'

const stateTexts = {
  pending: messages.waitingForScan,
  scanned: messages.scannedConfirmOnPhone,
  expired: messages.qrExpired,
  error: messages.waitingForScan,
}

interface Props {
  wechat: WechatGateway
  content: string
}

/** QR code to scan, with the progress of the login. */
export function QrLoginView({ wechat, content }: Props) {
  const { formatMessage } = useIntl()
  const { qr, isBusy, bind, cancelBinding } = wechat
  const hasEnded = qr.state === 'expired' || qr.state === 'error'
  return (
    <>
      <div className="rounded-lg border border-border-primary bg-white p-4">
        <QRCodeSVG
          value={content}
          size={200}
          title={formatMessage(messages.scanToBind)}
          className={hasEnded ? 'opacity-20' : undefined}
        />
      </div>
      <p role="status" data-testid="wechat-qr-status">
        {formatMessage(stateTexts[qr.state])}
      </p>
      {qr.state === 'error' && qr.error && <ErrorText>{qr.error}</ErrorText>}
      <div className="flex gap-2">
        {hasEnded && (
          <BusyButton isBusy={isBusy} onClick={bind}>
            {formatMessage(messages.regenerateQr)}
          </BusyButton>
        )}
        <Button variant="outline" onClick={cancelBinding}>
          {formatMessage(messages.cancelQr)}
        </Button>
      </div>
    </>
  )
}
