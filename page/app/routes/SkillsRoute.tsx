import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const SkillsRoute = () => <PlainScreen title={titles.itemSkills} />
