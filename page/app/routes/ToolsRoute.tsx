import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const ToolsRoute = () => <PlainScreen title={titles.itemTools} />
