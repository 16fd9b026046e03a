/**
 * Whether a click is the second or a later one of a double click, as some people double-click
 * everything. For buttons that must not act twice, or that do something else by then, such as "Stop"
 * in the place of "Send". Buttons that remove their row use `removesRow` instead, and a second click
 * on another button than the first is ignored everywhere: `ignoreStrayPresses.ts`.
 */
export const isRepeatedClick = ({ detail }: { detail: number }) => detail > 1
