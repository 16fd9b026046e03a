/**
 * Whether a click is the second one of a double click, which some people do everywhere. For buttons
 * that do something else by then, such as deleting or belonging to the next row. On other buttons
 * than the first one it is ignored anyway: `ignoreStrayPresses.ts`.
 */
export const isRepeatedClick = ({ detail }: { detail: number }) => detail > 1
