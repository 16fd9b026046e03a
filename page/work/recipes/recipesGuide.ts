import * as buildSettings from '../../../bridge/buildSettings'

/** Address of the online documentation of recipes. */
export const recipesGuide = `${buildSettings.productSite}/qem/docs/recipes/`
