import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const AppsRoute = () => <PlainScreen title={titles.itemApps} />
