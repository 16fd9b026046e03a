import type { AnimationEvent } from 'react'

/** For what is animated when it appears: not once more whenever its screen is shown again. */
export const playOnce = {
  onAnimationEnd({ target, currentTarget }: AnimationEvent<HTMLElement>) {
    if (target === currentTarget) currentTarget.style.animation = 'none'
  },
}
