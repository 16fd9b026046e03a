import { navigationMessages as titles } from '../../shell/sidebar/messages'
import { PlainScreen } from './PlainScreen'

export const RecipesRoute = () => <PlainScreen title={titles.itemRecipes} />
