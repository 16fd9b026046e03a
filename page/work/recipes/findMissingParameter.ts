import type { Recipe } from '../../../protocol/records/recipes'

/** A parameter that only a person could give a value, so that the recipe can't run by itself. */
export const findMissingParameter = ({ parameters }: Recipe): string | undefined =>
  parameters?.find(({ requirement, default: value }) => requirement !== 'optional' && !value)?.key
