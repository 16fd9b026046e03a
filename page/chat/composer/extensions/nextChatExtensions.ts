import type { ConfiguredExtension, ExtensionConfig } from '../../../core/extensions/extensionConfig'

/**
 * Extensions by name that the user has switched on or off for the next chat. It gets the others as
 * the settings say, also those that are added after the choice.
 */
export type NextChatExtensionDraft = ReadonlyMap<string, boolean>

export const isExtensionInDraft = (
  { name, enabled }: Pick<ConfiguredExtension, 'name' | 'enabled'>,
  draft?: NextChatExtensionDraft,
): boolean => draft?.get(name) ?? enabled

export const selectDraftExtensions = (
  extensions: readonly ConfiguredExtension[],
  draft: NextChatExtensionDraft,
): ExtensionConfig[] =>
  extensions
    .filter((extension) => isExtensionInDraft(extension, draft))
    .map(({ enabled: _, ...extension }) => extension)
