/**
 * The second click of a double click, which people also make where one click is enough. For buttons
 * whose second press would act on something that nobody has read yet.
 */
export const isRepeatedClick = ({ detail }: { detail: number }) => detail > 1
