import type { ExtensionConfig } from '../core/extensions/extensionConfig'

type Compared = Pick<ExtensionConfig, 'type' | 'bundled' | 'name'>

const isBuiltin = ({ type }: Compared) => type === 'builtin'

/** Sort order: built-in extensions, then bundled ones, then the user's own, each by name. */
export const compareByOrigin = (one: Compared, other: Compared): number =>
  Number(isBuiltin(other)) - Number(isBuiltin(one)) ||
  Number(other.bundled ?? false) - Number(one.bundled ?? false) ||
  one.name.localeCompare(other.name)
