import type { ComponentProps } from 'react'
import { cn } from './cn'

type Props = ComponentProps<'div'>

export function Card({ className, ...rest }: Props) {
  return (
    <div
      data-slot="card"
      className={cn(
        'flex flex-col gap-4 rounded-xl border border-border-primary bg-background-primary py-4 text-text-primary shadow-sm',
        className,
      )}
      {...rest}
    />
  )
}

export function CardHeaderSlot({ className, ...rest }: Props) {
  return (
    <div
      data-slot="card-header"
      className={cn(
        '@container/card-header grid auto-rows-min grid-rows-[auto_auto] items-start gap-1.5 px-4',
        'has-data-[slot=card-action]:grid-cols-[1fr_auto] [.border-b]:pb-6',
        className,
      )}
      {...rest}
    />
  )
}

export function CardTitleSlot({ className, ...rest }: Props) {
  return <div data-slot="card-title" className={cn('leading-tight', className)} {...rest} />
}

export function CardDescriptionSlot({ className, ...rest }: Props) {
  return (
    <div
      data-slot="card-description"
      className={cn('text-sm text-text-quiet', className)}
      {...rest}
    />
  )
}

export function CardActionSlot({ className, ...rest }: Props) {
  return (
    <div
      data-slot="card-action"
      className={cn('col-start-2 row-span-2 row-start-1 self-start justify-self-end', className)}
      {...rest}
    />
  )
}

export function CardContentSlot({ className, ...rest }: Props) {
  return <div data-slot="card-content" className={cn('px-6', className)} {...rest} />
}
