import type { IntlShape, MessageDescriptor } from 'react-intl'
import { extensionLocalizationMessages } from './extensionMessages'

const builtinTexts: Partial<Record<string, MessageDescriptor>> = Object.fromEntries(
  Object.values(extensionLocalizationMessages).map((message) => [message.id, message]),
)

const builtinKey = (name: string) =>
  name
    .replace(/\s/g, '')
    .replace(/[^A-Za-z0-9_-]/g, '_')
    .toLowerCase()

function builtinText(name: string, part: 'name' | 'description', intl: IntlShape) {
  const message = builtinTexts[`extensionLocalization.${builtinKey(name)}.${part}`]
  return message && intl.formatMessage(message)
}

export const getBuiltinExtensionName = (name: string, intl: IntlShape) =>
  builtinText(name, 'name', intl)

export const getBuiltinExtensionDescription = (name: string, intl: IntlShape) =>
  builtinText(name, 'description', intl)

export const titleCaseExtensionName = (name: string) =>
  name
    .split(/[-_]/)
    .map((piece) => piece.charAt(0).toUpperCase() + piece.slice(1))
    .join(' ')

export const getExtensionDisplayName = (name: string, intl: IntlShape, fallback?: string) =>
  getBuiltinExtensionName(name, intl) ?? fallback ?? titleCaseExtensionName(name)
