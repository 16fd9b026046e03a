import { type ComponentProps, useEffect, useRef } from 'react'
import { takeFocusFromOpener } from './takeOverFocus'
import { useWindowTitle } from './useWindowTitle'

/**
 * Heading of a screen. Takes the focus when the screen opens, for the keyboard to continue there.
 */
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
