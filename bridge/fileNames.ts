/** Characters that reverse text: "…\u202Etxt.exe" looks like "…exe.txt". */
export const reversing = /[\u202a-\u202e\u2066-\u2069]/g
/** Runs of characters that show as empty space, which push the rest of a name out of view. */
const gap = /[\s\u2800\p{Cc}\p{Cf}\p{Default_Ignorable_Code_Point}]{6,}/gu

/**
 * Removes what could hide a file name's ending, by which the system chooses the program to open the
 * file.
 */
export const revealEnding = (name: string): string => name.replace(reversing, '').replace(gap, ' ')
