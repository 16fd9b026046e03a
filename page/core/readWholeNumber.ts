/**
 * Reads a number from a field for whole ones. People also type points between groups of digits, as
 * their language writes them: "200.000" is two hundred thousand, not two hundred.
 */
export const readWholeNumber = (text: string): number =>
  Number(/^\s*-?[1-9]\d{0,2}(\.\d{3})+\s*$/.test(text) ? text.replaceAll('.', '') : text)
