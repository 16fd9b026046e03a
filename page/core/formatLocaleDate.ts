/** The date without the time, in the format of the page's language. */
export const formatLocaleDate = (value?: Date | string | null): string =>
  value ? new Date(value).toLocaleDateString(document.documentElement.lang || undefined) : ''
