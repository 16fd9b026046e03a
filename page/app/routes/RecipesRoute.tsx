/*
 * Shows the recipe library as a route, without any route state.
 */
import { RecipesView } from '../../work/recipes/library/RecipesView'

export const RecipesRoute = () => <RecipesView />
