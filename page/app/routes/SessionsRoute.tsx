import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const SessionsRoute = () => <PlainScreen title={titles.itemSessions} />
