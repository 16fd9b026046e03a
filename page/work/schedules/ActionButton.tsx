import { Button, type ButtonProps } from '../../ui/Button'
import { cn } from '../../ui/cn'

/**
 * Does nothing while it is busy. It isn't disabled, which would lose the keyboard's focus, and only
 * looks so when that takes a while.
 */
export const ActionButton = ({
  isBusy,
  onClick,
  className,
  ...rest
}: ButtonProps & { isBusy: boolean }) => (
  <Button
    variant="outline"
    aria-disabled={isBusy}
    onClick={isBusy ? undefined : onClick}
    className={cn(
      'transition-opacity aria-disabled:cursor-default aria-disabled:opacity-50 aria-disabled:delay-200',
      className,
    )}
    {...rest}
  />
)
