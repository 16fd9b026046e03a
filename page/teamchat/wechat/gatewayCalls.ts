import type { GatewayInfo, QrLoginStatus } from '../../../protocol/records/gateways'
import { askBackend } from '../../core/acp/askBackend'

// Gateways connect the backend to messengers, so that people chat with the agent by phone.

export const listGateways = (): Promise<GatewayInfo[]> =>
  askBackend(
    'Failed to list gateways',
    async (qem) => (await qem.gatewayList_unstable({})).gateways,
  )

export const startGateway = (gatewayType: string) =>
  askBackend('Failed to start gateway', (qem) => qem.gatewayStart_unstable({ gatewayType }))

export const stopGateway = (gatewayType: string) =>
  askBackend('Failed to stop gateway', (qem) => qem.gatewayStop_unstable({ gatewayType }))

export const removeGateway = (gatewayType: string) =>
  askBackend('Failed to remove gateway', (qem) => qem.gatewayRemove_unstable({ gatewayType }))

export const startWechatQrLogin = () =>
  askBackend('Failed to start WeChat QR login', (qem) => qem.gatewayWechatQrStart_unstable({}))

/** Long poll: the backend replies when the status changes, or after a while. */
export const waitWechatQrLogin = (sessionKey: string): Promise<QrLoginStatus> =>
  askBackend('Failed to poll WeChat QR login', (qem) =>
    qem.gatewayWechatQrWait_unstable({ sessionKey }),
  )
