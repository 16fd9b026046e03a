/*
 * Lists the extensions that a recipe can use, with a search field and a switch for each. The
 * candidates merge the locally configured extensions with those of the recipe, one for each name.
 * The parent owns the selection: a switch sends it a complete new list, which comes back as a prop
 * and reorders the rows.
 */
import { useMemo, useState } from 'react'
import { useIntl } from 'react-intl'
import type { RecipeExtension } from '../../../../protocol/records/recipeExtensions'
import { useConfig } from '../../../core/config/ConfigProvider'
import type { ConfiguredExtension } from '../../../core/extensions/extensionConfig'
import { getBuiltinExtensionDescription, getExtensionDisplayName } from '../../../ui/extensionNames'
import { foldCase } from '../../../ui/foldCase'
import { Input } from '../../../ui/Input'
import { Switch } from '../../../ui/Switch'
import { Heading } from './fields/Heading'
import { recipeExtensionSelectorMessages as messages } from './messages'

interface Props {
  selectedExtensions: readonly RecipeExtension[]
  /**
   * Receives the whole new selection, not just the extension that was switched.
   */
  onExtensionsChange: (extensions: RecipeExtension[]) => void
}

/** Strips the fields that belong to the local configuration, not to a recipe. */
function normalizeRecipeExtension(configured: ConfiguredExtension): RecipeExtension {
  // The rest pattern copies the remaining fields into a new object, so the configuration itself
  // isn't changed.
  const { enabled: _, configKey: _key, installation_notes: _notes, ...extension } = configured
  return extension
}

export function RecipeExtensionSelector({ selectedExtensions, onExtensionsChange }: Props) {
  const intl = useIntl()
  const { formatMessage } = intl
  const { extensionsList } = useConfig()
  const [search, setSearch] = useState('')
  /** The recipe's own extensions, which may not be installed here. Stay listed when deselected. */
  const [initialExtensions] = useState(selectedExtensions)

  const candidates = useMemo(() => {
    // The order decides which one wins, since a later entry replaces an earlier one of the same
    // name. If "git" is configured here and is also in the recipe, there is one row, and it
    // carries the recipe's settings. Because the initial extensions follow the configured ones,
    // switching "git" off and on again brings the recipe's settings back.
    const extensions = [
      ...extensionsList.map(normalizeRecipeExtension),
      ...initialExtensions,
      ...selectedExtensions,
    ]
    // The Map leaves one entry for each name, which also makes the name usable as the key of a
    // row.
    return [...new Map(extensions.map((extension) => [extension.name, extension])).values()]
      .map((extension) => ({
        extension,
        title: getExtensionDisplayName(extension.name, intl),
        description:
          getBuiltinExtensionDescription(extension.name, intl) ?? (extension.description || ''),
      }))
      .sort((one, other) => one.title.localeCompare(other.title))
  }, [extensionsList, initialExtensions, selectedExtensions, intl])

  // Compares names only, so an extension counts as selected even if its settings differ from the
  // local ones.
  const isSelected = ({ name }: RecipeExtension) =>
    selectedExtensions.some((selected) => selected.name === name)
  const wanted = foldCase(search)
  // An empty search matches everything, as each text includes the empty string. The filter returns
  // a new array, so sorting it leaves the memoized candidates alone. The sort is stable and puts
  // selected rows first: with A off, B on and C off, the order is B, A, C.
  const shown = candidates
    .filter(({ extension, title, description }) =>
      [extension.name, title, description].some((text) => foldCase(text).includes(wanted)),
    )
    .sort((one, other) => Number(isSelected(other.extension)) - Number(isSelected(one.extension)))

  // Builds a new array in both cases, since the current selection is read-only. A newly selected
  // extension goes to the end.
  const toggle = (extension: RecipeExtension) =>
    onExtensionsChange(
      isSelected(extension)
        ? selectedExtensions.filter(({ name }) => name !== extension.name)
        : [...selectedExtensions, extension],
    )

  // An empty list has two messages: one for a search without a match, the other for when there is
  // nothing to choose from.
  return (
    <section className="flex flex-col gap-2">
      <Heading label={messages.label} description={messages.description} />
      <Input
        type="search"
        aria-label={formatMessage(messages.searchPlaceholder)}
        placeholder={formatMessage(messages.searchPlaceholder)}
        value={search}
        onChange={(event) => setSearch(event.target.value)}
      />
      <p className="text-text-quiet text-xs">
        {formatMessage(messages.extensionsSelected, { count: selectedExtensions.length })}
      </p>
      <ul className="thin-scrollbar max-h-64 divide-y divide-border-primary overflow-y-auto rounded-md border border-border-primary text-sm">
        {shown.map(({ extension, title, description }) => (
          <li
            key={extension.name}
            title={description || extension.name}
            className="relative flex items-center gap-3 px-3 py-2 hover:bg-background-secondary"
          >
            <div className="min-w-0 flex-1">
              <p className="truncate">{title}</p>
              {description && <p className="truncate text-text-quiet text-xs">{description}</p>}
            </div>
            <Switch
              aria-label={title}
              checked={isSelected(extension)}
              onCheckedChange={() => toggle(extension)}
              // The `after:` classes stretch the clickable area over the whole row.
              className="outline-none after:absolute after:inset-0 focus-visible:after:outline-2 focus-visible:after:outline-ring-info focus-visible:after:-outline-offset-2"
            />
          </li>
        ))}
        {shown.length === 0 && (
          <li className="px-3 py-6 text-center text-text-quiet">
            {formatMessage(search ? messages.noExtensionsFound : messages.noExtensionsAvailable)}
          </li>
        )}
      </ul>
    </section>
  )
}
