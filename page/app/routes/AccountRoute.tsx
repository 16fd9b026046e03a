import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const AccountRoute = () => <PlainScreen title={titles.itemAccount} />
