/** The day alone, as the page's language writes it. */
export const formatLocaleDate = (value?: Date | string | null): string =>
  value ? new Date(value).toLocaleDateString(document.documentElement.lang || undefined) : ''
