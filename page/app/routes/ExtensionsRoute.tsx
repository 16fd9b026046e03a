import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const ExtensionsRoute = () => <PlainScreen title={titles.itemExtensions} />
