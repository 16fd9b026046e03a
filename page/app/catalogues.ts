type MessageCatalogue = Record<string, string>

const files = import.meta.glob<MessageCatalogue>(
  // English texts are the defaults in the code.
  ['../../catalogues/compiled/*.json', '!../../catalogues/compiled/en.json'],
  { import: 'default' },
)

/** Never fails: without a catalogue, texts show in English. */
export async function loadMessageCatalog(messageLocale: string): Promise<MessageCatalogue> {
  if (messageLocale === 'en') return {}
  try {
    const load = files[`../../catalogues/compiled/${messageLocale}.json`]
    if (load) return await load()
  } catch {
    // The warning below covers a broken catalogue as well as a missing one.
  }
  console.warn(
    `[i18n] No message catalog found for locale "${messageLocale}", falling back to English.`,
  )
  return {}
}
