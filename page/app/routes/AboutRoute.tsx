import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const AboutRoute = () => <PlainScreen title={titles.itemAbout} />
