/** All characters that can begin a new line, also those that editors rarely show. */
export const lineBreaks = /\r\n|[\n\r\v\f\u0085\u2028\u2029]/g
