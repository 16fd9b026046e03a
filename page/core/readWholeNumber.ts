/**
 * Reads a number from a field for whole ones. People also separate groups of digits, as their
 * language does: "200.000" and "200,000" are two hundred thousand, not two hundred.
 */
export const readWholeNumber = (text: string): number =>
  Number(
    /^\s*-?[1-9]\d{0,2}([.,'’\s])\d{3}(\1\d{3})*\s*$/.test(text)
      ? text.replaceAll(/[.,'’\s]/g, '')
      : text,
  )
