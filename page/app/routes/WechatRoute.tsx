import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const WechatRoute = () => <PlainScreen title={titles.itemWeChat} />
