/**
 * Shortens rows of accents on one letter. Languages need a few of them, and drawing 100,000 takes the
 * window a quarter of a minute.
 */
export const limitAccents = (text: string) => text.replace(/(\p{M}{20})\p{M}+/gu, '$1')
