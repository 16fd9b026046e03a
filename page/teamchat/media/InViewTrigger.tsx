import { type ReactNode, useEffect, useRef } from 'react'
import { useNearView } from '../../core/hooks/useNearView'
import { useStableCallback } from '../../core/hooks/useStableCallback'

interface Props {
  /** Called when the content comes near the view; what it returns is called when it leaves. */
  onEnter: () => void | (() => void)
  children: ReactNode
}

/** Calls `onEnter` each time the content is about to scroll into view. */
export function InViewTrigger({ onEnter, children }: Props) {
  const element = useRef<HTMLDivElement>(null)
  const isNear = useNearView(element)
  const enter = useStableCallback(onEnter)
  useEffect(() => {
    if (isNear) return enter()
  }, [isNear, enter])
  // Stops the pulse of placeholders out of view, which would keep the processor busy.
  return (
    <div ref={element} className={isNear ? undefined : '*:animate-none'}>
      {children}
    </div>
  )
}
