import {
  listGateways,
  removeGateway,
  setRunning,
  startLogin,
  waitForLogin,
} from '../gateways/wechat'
import type { Answers } from './answers'

type Names = Extract<keyof Answers, `gateway${string}`>

export const gatewayAnswers: Pick<Answers, Names> = {
  gatewayList: () => ({ gateways: listGateways() }),
  gatewayStart: ({ gatewayType }) => setRunning(gatewayType, true),
  gatewayStop: ({ gatewayType }) => setRunning(gatewayType, false),
  gatewayRemove: ({ gatewayType }) => removeGateway(gatewayType),
  gatewayWechatQrStart: () => startLogin(),
  gatewayWechatQrWait: ({ sessionKey }) => waitForLogin(sessionKey),
}
