const stiffness = 400
const seconds = 0.4
const steps = 16

/** Where a spring that doesn't overshoot has come to after a time, from 0 to 1. */
function springAt(time: number) {
  const decay = Math.sqrt(stiffness) * time
  return 1 - (1 + decay) * Math.exp(-decay)
}

const points = Array.from({ length: steps }, (_, step) => springAt((seconds * step) / steps))

/** Duration and easing of a CSS transition. */
export const spring = `${seconds}s linear(${[...points.map((point) => point.toFixed(3)), 1].join()})`
