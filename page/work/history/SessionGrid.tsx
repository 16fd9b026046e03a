import type { ComponentProps } from 'react'

export const SessionGrid = (props: Pick<ComponentProps<'div'>, 'ref' | 'children'>) => (
  <div className="grid grid-cols-[repeat(auto-fill,minmax(200px,1fr))] gap-3" {...props} />
)
