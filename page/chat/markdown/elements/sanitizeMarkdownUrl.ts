import { refusedSchemes } from '../../../../bridge/linkSchemes'

const schemeOf = (url: string) => (URL.canParse(url) ? new URL(url).protocol : undefined)

/** Blanks an address that the application must neither open nor load. */
export const sanitizeMarkdownUrl = (url: string) =>
  refusedSchemes.has(schemeOf(url) ?? '') ? '' : url

/** Pictures load by themselves, so they may come from nowhere but the web: not from this computer. */
export const isPictureAddress = (url: string) => schemeOf(url) === 'https:'
