/**
 * Text for searches that ignore upper and lower case. Full-width letters, and letters that a Mac
 * spells as several characters, count as the usual ones. The Turkish "I/ı" and "İ/i" count as one
 * letter, since the general rules would pair "I" with "i" and leave the other two alone.
 */
export const foldCase = (text: string): string =>
  text.normalize('NFKC').toLowerCase().replaceAll('i\u0307', 'i').replaceAll('ı', 'i')
