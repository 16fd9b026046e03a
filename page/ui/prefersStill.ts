/** Whether the user has asked the system for less motion. Scripts have to ask; styles see to it alone. */
export const prefersStill = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches

/** For scrolling that shows the reader the way, instead of jumping. */
export const gentleScroll = (): ScrollBehavior => (prefersStill() ? 'auto' : 'smooth')
