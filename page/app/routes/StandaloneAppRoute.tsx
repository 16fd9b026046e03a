import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const StandaloneAppRoute = () => <PlainScreen title={titles.itemApps} />
