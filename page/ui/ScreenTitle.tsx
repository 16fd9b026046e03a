import { type ComponentProps, useEffect, useRef } from 'react'
import { takeFocusFromOpener } from './takeOverFocus'
import { useWindowTitle } from './useWindowTitle'

/** The heading of a screen. It has the focus at first, so that the next key reaches the screen. */
export function ScreenTitle({ children, ...rest }: ComponentProps<'h1'> & { children: string }) {
  const heading = useRef<HTMLHeadingElement>(null)
  useWindowTitle(children)
  useEffect(() => takeFocusFromOpener(heading.current), [])
  return (
    <h1 ref={heading} tabIndex={-1} className="font-medium text-3xl outline-none" {...rest}>
      {children}
    </h1>
  )
}
