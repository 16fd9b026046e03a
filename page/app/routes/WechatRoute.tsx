/*
 * Shows the WeChat page as a route, without any parameters.
 */
import { WechatPage } from '../../teamchat/wechat/WechatPage'

export const WechatRoute = () => <WechatPage />
