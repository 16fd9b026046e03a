import { QRCodeSVG } from 'qrcode.react'
import { useIntl } from 'react-intl'
import { aqoAccountMessages as messages } from '../messages'

/** Platforms send either a picture of the QR code or the text to encode. */
export function isPicture(qr: string): boolean {
  if (qr.startsWith('data:image/')) return true
  if (!/^https?:/i.test(qr) || !URL.canParse(qr)) return false
  return /\.(png|jpe?g|gif|svg|webp)$|qr-?code/i.test(new URL(qr).pathname)
}

export function WxCode({ qr }: { qr: string }) {
  const label = useIntl().formatMessage(messages.wechatQrAlt)
  if (isPicture(qr)) return <img src={qr} alt={label} className="size-40 object-contain" />
  return <QRCodeSVG value={qr} size={160} role="img" aria-label={label} />
}
