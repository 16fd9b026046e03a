/** Use as the `ref` of a message that appears below the pressed button and may be out of view. */
export const bringIntoView = (element: Element | null): void =>
  element?.scrollIntoView({ block: 'nearest' })
