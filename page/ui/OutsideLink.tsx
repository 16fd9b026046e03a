import { Button, type ButtonProps } from './Button'

/** A button that opens one of the maker's pages outside of the application. */
export const OutsideLink = ({ href, children, ...rest }: ButtonProps & { href: string }) => (
  <Button
    variant="link"
    size="xs"
    className="h-auto px-0 text-xs"
    onClick={() => void hostBridge.openExternal(href)}
    {...rest}
  >
    {children} ↗
  </Button>
)
