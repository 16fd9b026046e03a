import type { ComponentProps } from 'react'

export const UnreadBadge = ({ count, ...rest }: { count: number } & ComponentProps<'span'>) =>
  count > 0 && (
    <span
      className="min-w-4.5 shrink-0 rounded-full bg-background-danger px-1 text-center text-[11px] text-text-inverse leading-4.5"
      {...rest}
    >
      {count > 99 ? '99+' : count}
    </span>
  )
