import { Button, type ButtonProps } from './Button'
import { cn } from './cn'
import { isRepeatedClick } from './isRepeatedClick'

interface Props extends ButtonProps {
  isBusy: boolean
}

/**
 * Ignores clicks while busy, and the second click of a double click, which may come after short work
 * and would undo it where "Stop" has become "Start". `aria-disabled` instead of `disabled` keeps the
 * focus, and the delayed fade avoids flicker.
 */
export const BusyButton = ({ isBusy, onClick, className, ...rest }: Props) => (
  <Button
    aria-disabled={isBusy}
    onClick={(event) => isBusy || isRepeatedClick(event) || onClick?.(event)}
    className={cn(
      'transition-opacity aria-disabled:cursor-default aria-disabled:opacity-50 aria-disabled:delay-200',
      className,
    )}
    {...rest}
  />
)
