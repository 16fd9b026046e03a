import type { ConfiguredExtension, ExtensionConfig } from '../../../core/extensions/extensionConfig'

/** The extensions that the next chat starts with. */
export interface NextChatExtensionDraft {
  selectedNames: ReadonlySet<string>
}

/** The default: all extensions that are enabled in the settings. */
export const createExtensionDraft = (
  extensions: readonly ConfiguredExtension[],
): NextChatExtensionDraft => ({
  selectedNames: new Set(extensions.filter(({ enabled }) => enabled).map(({ name }) => name)),
})

type Named = Pick<ExtensionConfig, 'name'>

export const isExtensionInDraft = ({ name }: Named, draft: NextChatExtensionDraft): boolean =>
  draft.selectedNames.has(name)

export const selectDraftExtensions = (
  extensions: readonly ConfiguredExtension[],
  draft: NextChatExtensionDraft,
): ExtensionConfig[] =>
  extensions
    .filter((extension) => isExtensionInDraft(extension, draft))
    .map(({ enabled: _, ...extension }) => extension)

export function toggleExtensionInDraft(
  draft: NextChatExtensionDraft,
  { name }: Named,
): NextChatExtensionDraft {
  const selectedNames = new Set(draft.selectedNames)
  if (!selectedNames.delete(name)) selectedNames.add(name)
  return { selectedNames }
}
