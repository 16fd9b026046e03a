/** Whether the system is set to reduced motion. Only scripts need this; styles.css handles CSS. */
export const prefersStill = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches

/** Smooth scrolling, unless the system is set to reduced motion. */
export const gentleScroll = (): ScrollBehavior => (prefersStill() ? 'auto' : 'smooth')
