import { type ReactNode, useEffect, useRef } from 'react'
import { useNearView } from '../../core/useNearView'
import { useStableCallback } from '../../core/useStableCallback'

interface Props {
  /** Called each time that the reader comes near. */
  onEnter: () => void
  children: ReactNode
}

/** Has what it holds loaded when it is about to be seen, also once more after it was given up. */
export function InViewTrigger({ onEnter, children }: Props) {
  const element = useRef<HTMLDivElement>(null)
  const isNear = useNearView(element)
  const enter = useStableCallback(onEnter)
  useEffect(() => {
    if (isNear) enter()
  }, [isNear, enter])
  return <div ref={element}>{children}</div>
}
