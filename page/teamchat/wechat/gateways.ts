import type { GatewayInfo, QrLoginStatus } from '../../../protocol/records/gateways'
import { askBackend } from '../../core/acp/askBackend'

// The backend's bridges to messengers, by which people chat with the agent from their phones.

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

/** The backend answers when something happens, or after a while. */
export const waitWechatQrLogin = (sessionKey: string): Promise<QrLoginStatus> =>
  askBackend('Failed to poll WeChat QR login', (qem) =>
    qem.gatewayWechatQrWait_unstable({ sessionKey }),
  )
