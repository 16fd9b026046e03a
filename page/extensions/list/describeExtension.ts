import { createIntl, type IntlShape } from 'react-intl'
import { joinCommandLine } from '../../core/extensions/commandLine'
import { type ExtensionConfig, normalizeExtensionKey } from '../../core/extensions/extensionConfig'
import {
  getBuiltinExtensionDescription,
  getBuiltinExtensionName,
  titleCaseExtensionName,
} from '../../ui/extensionNames'
import { extensionListMessages as messages } from './messages'

/** Descriptions of built-in extensions that the backend sends without one. */
const builtinExtensionFallbacks: Partial<Record<string, string>> = {
  developer: 'General development tools useful for software engineering.',
  computercontroller:
    "General computer control tools that don't require you to be a developer or engineer.",
  autovisualiser: 'Automatically see your data with this UI generation extension.',
  memory: 'Teach qem your preferences as you go.',
  tutorial: 'Access interactive tutorials and guides',
}

const english = createIntl({ locale: 'en' })

/** Returns the English title when there is no `intl`. The search uses both. */
export function getExtensionTitle(extension: ExtensionConfig, intl?: IntlShape): string {
  const displayName = 'display_name' in extension && extension.display_name
  return (
    (intl && getBuiltinExtensionName(extension.name, intl)) ||
    titleCaseExtensionName(displayName || extension.name)
  )
}

interface ExtensionDescription {
  description?: string
  /** Command line or address of the extension. */
  command?: string
}

export function describeExtension(
  extension: ExtensionConfig,
  intl?: IntlShape,
): ExtensionDescription {
  const { name, type } = extension
  const { formatMessage } = intl ?? english
  const own = extension.description || undefined
  const localized = intl && getBuiltinExtensionDescription(name, intl)
  switch (type) {
    case 'builtin': {
      const fallback = builtinExtensionFallbacks[normalizeExtensionKey(name)] ?? own
      return { description: localized ?? fallback ?? formatMessage(messages.builtInExtension) }
    }
    case 'streamable_http':
      return {
        description: own
          ? formatMessage(messages.httpExtensionWithDescription, { description: own })
          : formatMessage(messages.httpExtension),
        command: extension.uri || undefined,
      }
    case 'stdio':
      return {
        description: localized ?? own,
        command: joinCommandLine(extension.cmd, extension.args),
      }
    case 'platform':
      return { description: localized ?? own }
  }
}
