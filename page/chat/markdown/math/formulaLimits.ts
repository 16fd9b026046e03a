// Formulas beyond these limits would freeze the window, so their source is shown instead.

/** Maximum number of TeX characters typeset per text. Each becomes dozens of HTML elements. */
export const mostTexPerText = 20_000
export const longestFormula = 3000
/** Maximum height in lines of text. Anything higher than a window isn't a real formula. */
export const greatestHeight = 60
/** Maximum length of a formula's HTML, which takes a good part of a second to render. */
export const mostHtml = 300_000
