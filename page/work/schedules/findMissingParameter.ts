import type { RecipeDraft } from '../../../protocol/records/recipes'

/** Key of a parameter that needs user input, which keeps the recipe from running unattended. */
export const findMissingParameter = ({ parameters }: RecipeDraft): string | undefined =>
  parameters?.find(({ requirement, default: value }) => requirement !== 'optional' && !value)?.key
