import { Circle } from 'lucide-react'
import { DropdownMenu as Kit } from 'radix-ui'
import { type ComponentProps, useState } from 'react'
import { cn } from './cn'
import { useCloseOnLeave } from './useCloseOnLeave'

export function DropdownMenu({ open, onOpenChange, ...rest }: ComponentProps<typeof Kit.Root>) {
  const [ownOpen, setOwnOpen] = useState(false)
  const isOpen = open ?? ownOpen
  function changeOpen(isOpen: boolean) {
    setOwnOpen(isOpen)
    onOpenChange?.(isOpen)
  }
  useCloseOnLeave(isOpen, () => changeOpen(false))
  return <Kit.Root open={isOpen} onOpenChange={changeOpen} {...rest} />
}

export const DropdownMenuTrigger = Kit.Trigger

type ContentProps = ComponentProps<typeof Kit.Content>

export const DropdownMenuContent = (props: ContentProps) => (
  <Kit.Portal>
    <OpenMenu {...props} />
  </Kit.Portal>
)

/** Text field with the focus. A press on the menu's button leaves it there. */
function findFocusedField(): HTMLElement | null {
  const { activeElement } = document
  const isField = activeElement instanceof HTMLElement && activeElement.matches('input, textarea')
  return isField ? activeElement : null
}

/** Mounted each time the menu opens. */
function OpenMenu({ className, sideOffset = 4, onCloseAutoFocus, ...rest }: ContentProps) {
  const [fieldBefore] = useState(findFocusedField)
  return (
    <Kit.Content
      data-slot="dropdown-menu-content"
      sideOffset={sideOffset}
      className={cn(
        'popup thin-scrollbar z-50 flex max-h-(--radix-dropdown-menu-content-available-height) min-w-32 flex-col gap-0.5 overflow-y-auto overflow-x-hidden',
        'rounded-md border border-border-primary bg-background-primary p-1 text-text-primary shadow-lg',
        className,
      )}
      onCloseAutoFocus={(event) => {
        onCloseAutoFocus?.(event)
        if (event.defaultPrevented || !fieldBefore?.isConnected) return
        // On the menu's button, the next Enter would open the menu again instead of sending.
        event.preventDefault()
        fieldBefore.focus({ preventScroll: true })
      }}
      {...rest}
    />
  )
}

const itemClasses = [
  'relative flex shrink-0 cursor-pointer select-none items-center gap-2 whitespace-nowrap rounded-sm px-2 py-1.5 text-sm outline-none',
  'focus:bg-background-secondary data-[disabled]:pointer-events-none data-[disabled]:opacity-50',
  "[&_svg:not([class*='size-'])]:size-4 [&_svg:not([class*='text-'])]:text-text-quiet [&_svg]:pointer-events-none [&_svg]:shrink-0",
]

export function DropdownMenuItem({
  className,
  inset,
  variant = 'default',
  ...rest
}: ComponentProps<typeof Kit.Item> & {
  inset?: boolean
  variant?: 'default' | 'destructive'
}) {
  return (
    <Kit.Item
      data-slot="dropdown-menu-item"
      data-inset={inset}
      data-variant={variant}
      className={cn(
        itemClasses,
        inset && 'pl-8',
        variant === 'destructive' &&
          'text-text-danger focus:bg-background-danger/10 dark:focus:bg-background-danger/20 [&_svg]:text-text-danger!',
        className,
      )}
      {...rest}
    />
  )
}

export function DropdownMenuRadioItem({
  className,
  children,
  ...rest
}: ComponentProps<typeof Kit.RadioItem>) {
  return (
    <Kit.RadioItem
      data-slot="dropdown-menu-radio-item"
      className={cn(itemClasses, 'pl-8', className)}
      {...rest}
    >
      <span className="absolute left-2 flex size-3.5 items-center justify-center">
        <Kit.ItemIndicator>
          <Circle className="size-2 fill-current text-text-primary" />
        </Kit.ItemIndicator>
      </span>
      {children}
    </Kit.RadioItem>
  )
}

export function DropdownMenuRadioGroup(props: ComponentProps<typeof Kit.RadioGroup>) {
  return <Kit.RadioGroup data-slot="dropdown-menu-radio-group" {...props} />
}

export function DropdownMenuSeparator({
  className,
  ...rest
}: ComponentProps<typeof Kit.Separator>) {
  return (
    <Kit.Separator
      data-slot="dropdown-menu-separator"
      className={cn('-mx-1 my-1 h-px shrink-0 bg-border-primary', className)}
      {...rest}
    />
  )
}
