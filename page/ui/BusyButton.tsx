import { Button, type ButtonProps } from './Button'
import { cn } from './cn'

interface Props extends ButtonProps {
  isBusy: boolean
}

/**
 * Does nothing while it is busy. It isn't disabled, which would lose the keyboard's focus, and only
 * looks so when that takes a while.
 */
export const BusyButton = ({ isBusy, onClick, className, ...rest }: Props) => (
  <Button
    aria-disabled={isBusy}
    onClick={isBusy ? undefined : onClick}
    className={cn(
      'transition-opacity aria-disabled:cursor-default aria-disabled:opacity-50 aria-disabled:delay-200',
      className,
    )}
    {...rest}
  />
)
