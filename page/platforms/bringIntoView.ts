/** As the `ref` of a message that appears below what the user has just pressed. */
export const bringIntoView = (element: Element | null): void =>
  element?.scrollIntoView({ block: 'nearest' })
