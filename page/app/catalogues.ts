type MessageCatalogue = Record<string, string>

const files = import.meta.glob<MessageCatalogue>(
  // English texts stand in the code.
  ['../../catalogues/compiled/*.json', '!../../catalogues/compiled/en.json'],
  { import: 'default' },
)

/** Never fails: a text without a translation shows its English default. */
export async function loadMessageCatalog(messageLocale: string): Promise<MessageCatalogue> {
  if (messageLocale === 'en') return {}
  try {
    const load = files[`../../catalogues/compiled/${messageLocale}.json`]
    if (load) return await load()
  } catch {
    // Said below, as for a catalogue that isn't there.
  }
  console.warn(
    `[i18n] No message catalog found for locale "${messageLocale}", falling back to English.`,
  )
  return {}
}
