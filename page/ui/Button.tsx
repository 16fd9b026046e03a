import { cva, type VariantProps } from 'class-variance-authority'
import type { ComponentProps } from 'react'
import { cn } from './cn'

export const buttonVariants = cva(
  [
    'inline-flex shrink-0 cursor-pointer items-center justify-center whitespace-nowrap text-sm transition-colors',
    'disabled:pointer-events-none disabled:opacity-50',
    '[&_svg]:pointer-events-none [&_svg]:shrink-0',
    'outline-none focus-visible:border-ring-info focus-visible:ring-2 focus-visible:ring-ring-info',
    'aria-invalid:border-border-danger aria-invalid:ring-2 aria-invalid:ring-ring-danger/20 dark:aria-invalid:ring-ring-danger/40',
  ],
  {
    variants: {
      variant: {
        default:
          'bg-background-inverse text-text-inverse shadow-xs hover:bg-background-inverse/90 forced-colors:border',
        destructive:
          'bg-background-danger text-white shadow-xs hover:bg-background-danger/90 forced-colors:border focus-visible:ring-ring-danger/40 dark:bg-background-danger/60',
        outline: 'border border-border-primary hover:bg-background-secondary',
        secondary:
          'bg-background-secondary text-text-primary shadow-xs hover:bg-background-secondary/80 forced-colors:border',
        ghost: 'hover:bg-background-secondary dark:hover:bg-background-secondary/50',
        link: 'text-text-primary underline-offset-4 hover:underline',
      },
      size: {
        xs: "h-6 gap-1 [&_svg:not([class*='size-'])]:size-3",
        sm: "h-8 gap-1.5 [&_svg:not([class*='size-'])]:size-4",
        default: "h-9 gap-2 [&_svg:not([class*='size-'])]:size-4",
        lg: "h-10 gap-2 [&_svg:not([class*='size-'])]:size-4",
      },
      shape: {
        pill: 'rounded-md',
        /** Like `pill`, for rows where names need the room. */
        tight: 'rounded-md px-2',
        round: 'rounded-full p-0',
      },
    },
    compoundVariants: [
      { shape: 'pill', size: 'xs', class: 'px-2' },
      { shape: 'pill', size: 'sm', class: 'px-4 has-[>svg]:px-3' },
      { shape: 'pill', size: 'default', class: 'px-4 py-2' },
      { shape: 'pill', size: 'lg', class: 'px-6' },
      { shape: 'round', size: 'xs', class: 'w-6' },
      { shape: 'round', size: 'sm', class: 'w-8' },
      { shape: 'round', size: 'default', class: 'w-9' },
      { shape: 'round', size: 'lg', class: 'w-10' },
    ],
    defaultVariants: { variant: 'default', size: 'default', shape: 'pill' },
  },
)

export type ButtonProps = ComponentProps<'button'> & VariantProps<typeof buttonVariants>

export function Button({ className, variant, size, shape, type = 'button', ...rest }: ButtonProps) {
  return (
    <button
      type={type}
      data-slot="button"
      className={cn(buttonVariants({ variant, size, shape }), className)}
      {...rest}
    />
  )
}
