const stiffness = 400
const seconds = 0.4
const steps = 16

/**
 * Position of a critically damped spring after a time in seconds, from 0 at the start to 1 at rest.
 */
function springAt(time: number) {
  const decay = Math.sqrt(stiffness) * time
  return 1 - (1 + decay) * Math.exp(-decay)
}

const points = Array.from({ length: steps }, (_, step) => springAt((seconds * step) / steps))

/** Duration and easing for a CSS transition that moves like a spring. */
export const spring = `${seconds}s linear(${[...points.map((point) => point.toFixed(3)), 1].join()})`
