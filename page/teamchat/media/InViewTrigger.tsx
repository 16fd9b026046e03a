import { type ReactNode, useEffect, useRef } from 'react'
import { useNearView } from '../../core/useNearView'
import { useStableCallback } from '../../core/useStableCallback'

interface Props {
  /** Called each time that the reader comes near. The returned function is called afterwards. */
  onEnter: () => void | (() => void)
  children: ReactNode
}

/** Has what it holds loaded when it is about to be seen, also once more after it was given up. */
export function InViewTrigger({ onEnter, children }: Props) {
  const element = useRef<HTMLDivElement>(null)
  const isNear = useNearView(element)
  const enter = useStableCallback(onEnter)
  useEffect(() => {
    if (isNear) return enter()
  }, [isNear, enter])
  // Placeholders that nobody sees would keep the processor busy with their pulse.
  return (
    <div ref={element} className={isNear ? undefined : '*:animate-none'}>
      {children}
    </div>
  )
}
