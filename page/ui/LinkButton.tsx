import { Button, type ButtonProps } from './Button'

/** Button that opens a web page in the user's browser. */
export const LinkButton = ({ href, children, ...rest }: ButtonProps & { href: string }) => (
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
