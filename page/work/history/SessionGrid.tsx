import { CardGrid, type CardGridProps } from '../CardGrid'

export const SessionGrid = <Item,>(props: CardGridProps<Item>) => (
  <CardGrid
    gridClass="grid-cols-[repeat(auto-fill,minmax(200px,1fr))]"
    cellClass="h-34 min-w-0"
    {...props}
  />
)
