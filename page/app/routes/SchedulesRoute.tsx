import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const SchedulesRoute = () => <PlainScreen title={titles.itemScheduler} />
