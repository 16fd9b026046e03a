import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const ColabRoute = () => <PlainScreen title={titles.itemColab} />
