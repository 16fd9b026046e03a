import type { AnimationEvent } from 'react'

/** Props that keep an entrance animation from replaying when its screen is shown again. */
export const playOnce = {
  onAnimationEnd({ target, currentTarget }: AnimationEvent<HTMLElement>) {
    if (target === currentTarget) currentTarget.style.animation = 'none'
  },
}
