import type { ExtensionConfig } from '../core/extensions/extensionConfig'

type Compared = Pick<ExtensionConfig, 'type' | 'bundled' | 'name'>

const isBuiltin = ({ type }: Compared) => type === 'builtin'

/** What is built in comes first, then what is bundled, then what the user has added. */
export const compareByOrigin = (one: Compared, other: Compared): number =>
  Number(isBuiltin(other)) - Number(isBuiltin(one)) ||
  Number(other.bundled ?? false) - Number(one.bundled ?? false) ||
  one.name.localeCompare(other.name)
