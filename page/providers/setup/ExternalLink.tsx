/** An address that opens outside of the application. */
export function ExternalLink({ href }: { href: string }) {
  return (
    <a
      href={href}
      onClick={(event) => {
        event.preventDefault()
        void hostBridge.openExternal(href)
      }}
      className="text-text-primary underline underline-offset-4"
    >
      {href}
    </a>
  )
}
