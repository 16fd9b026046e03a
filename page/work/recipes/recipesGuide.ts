import * as buildSettings from '../../../bridge/buildSettings'

/** The maker's documentation of recipes, with some to begin with. */
export const recipesGuide = `${buildSettings.productSite}/qem/docs/recipes/`
