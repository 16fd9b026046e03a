/*
 * Lists gateways, starts, stops and removes them by type, and runs a QR login in two steps: the
 * start call yields the `sessionKey` that the wait call needs.
 */
import { z } from 'zod'
import { count } from '../kinds'
import { method, noParams, nothing } from '../method'
import { gatewayInfo, qrLoginStatus } from '../records/gateways'

const gateway = z.object({ gatewayType: z.string() })

/**
 * `expiresInSeconds` must be a whole number from 0 up, so an answer with -1 or 1.5 fails.
 */
export const gatewayMethods = {
  gatewayList: method('gateway/list', noParams, z.object({ gateways: z.array(gatewayInfo) })),
  gatewayStart: method('gateway/start', gateway, nothing),
  gatewayStop: method('gateway/stop', gateway, nothing),
  gatewayRemove: method('gateway/remove', gateway, nothing),
  gatewayWechatQrStart: method(
    'gateway/wechat/qr-start',
    z.object({ baseUrl: z.string().nullish() }),
    z.object({ sessionKey: z.string(), qrContent: z.string(), expiresInSeconds: count }),
  ),
  gatewayWechatQrWait: method(
    'gateway/wechat/qr-wait',
    z.object({ sessionKey: z.string() }),
    qrLoginStatus,
  ),
}
