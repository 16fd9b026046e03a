import type { ComponentProps } from 'react'
import { useIntl } from 'react-intl'
import { useLocation } from 'react-router'
import { cn } from '../../ui/cn'
import { getNavItemLabel, isActiveItem, type NavItem } from './navItems'

interface Props {
  item: NavItem
  onOpen: (path: string) => void
}

/** Attributes shared by all buttons that open a screen. */
function useNavItem({ item, onOpen }: Props) {
  const { pathname } = useLocation()
  const label = getNavItemLabel(item, useIntl())
  const isActive = isActiveItem(item, pathname)
  return {
    label,
    title: label,
    'aria-current': isActive ? ('page' as const) : undefined,
    'data-opens-screen': !isActive || undefined,
    onClick: () => onOpen(item.path),
  }
}

export function NavButton(props: Props) {
  const { label, ...button } = useNavItem(props)
  const { icon: Icon } = props.item
  return (
    <button
      type="button"
      className={cn(
        'flex min-w-0 flex-1 cursor-pointer flex-col items-center gap-1 rounded-md px-0.5 py-1.5 text-text-quiet text-xs transition-colors',
        'hover:bg-background-secondary hover:text-text-primary',
        'aria-[current]:bg-background-secondary aria-[current]:text-text-primary',
      )}
      {...button}
    >
      <Icon className="size-4 shrink-0" />
      {/* A word that is too long for a narrow sidebar is shortened, not broken into pieces.
          Breaking Japanese by phrase would leave one letter of a long word on the second line. */}
      <span className="line-clamp-2 wrap-normal max-w-full text-ellipsis text-balance [&:lang(ja)]:[word-break:normal]">
        {label}
      </span>
    </button>
  )
}

export function IconButton({ className, ...rest }: ComponentProps<'button'>) {
  return (
    <button
      type="button"
      className={cn(
        'flex size-[26px] shrink-0 cursor-pointer items-center justify-center rounded-md border border-border-primary text-text-quiet transition-colors',
        'hover:bg-background-secondary hover:text-text-primary disabled:pointer-events-none [&_svg]:size-3.5',
        'aria-[current]:bg-background-secondary aria-[current]:text-text-primary',
        className,
      )}
      {...rest}
    />
  )
}

interface IconProps extends Props {
  className?: string
  'data-testid': string
}

export function NavIconButton({ item, onOpen, ...rest }: IconProps) {
  const { label, ...button } = useNavItem({ item, onOpen })
  return (
    <IconButton aria-label={label} {...button} {...rest}>
      <item.icon />
    </IconButton>
  )
}
