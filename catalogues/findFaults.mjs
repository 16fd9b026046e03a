import { parse, TYPE } from '@formatjs/icu-messageformat-parser'

/** Collects the names of all arguments and tags, and the branches of each plural. */
function describe(elements, found = { names: new Set(), plurals: [] }) {
  for (const element of elements) {
    if (element.type === TYPE.literal || element.type === TYPE.pound) continue
    const isTag = element.type === TYPE.tag
    found.names.add(isTag ? `<${element.value}>` : `{${element.value}}`)
    if (isTag) describe(element.children, found)
    if (element.type === TYPE.plural) {
      found.plurals.push(Object.keys(element.options))
      for (const { value } of Object.values(element.options)) describe(value, found)
    }
  }
  return found
}

/** Plural forms that a language uses for whole numbers below 200. */
function listPluralForms(locale) {
  const rules = new Intl.PluralRules(locale)
  return new Set(['other', ...Array.from({ length: 200 }, (_, count) => rules.select(count))])
}

const quote = (names) => [...names].join(', ')

/** Describes what is wrong with a translation, for its translator. Empty when nothing is. */
export function findFaults(locale, english, text) {
  if (!text.trim()) return ['is empty']
  const faults = []
  // A leading blank is allowed: some screens append the text to another one.
  if (/\s{2}|[\n\t]|\s$/.test(text)) faults.push('has a blank too many')
  let translated
  try {
    translated = describe(parse(text))
  } catch (error) {
    return [...faults, `can't be read: ${error.message}`]
  }
  const wanted = describe(parse(english)).names
  const missing = [...wanted].filter((name) => !translated.names.has(name))
  const unknown = [...translated.names].filter((name) => !wanted.has(name))
  if (missing.length > 0) {
    const hint = text.includes("'{")
      ? " (an apostrophe before a brace quotes it: write '' or ’)"
      : ''
    faults.push(`lacks ${quote(missing)}${hint}`)
  }
  if (unknown.length > 0) faults.push(`has ${quote(unknown)}, which the English text hasn't`)
  const forms = listPluralForms(locale)
  for (const plural of translated.plurals) {
    const absent = [...forms].filter((form) => !plural.includes(form))
    if (absent.length > 0) faults.push(`has a plural without ${quote(absent)}`)
    const odd = plural.filter((form) => !['one', 'other'].includes(form) && !forms.has(form))
    if (odd.length > 0) faults.push(`has a plural with ${quote(odd)}, which its language hasn't`)
  }
  return faults
}
