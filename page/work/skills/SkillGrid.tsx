import { CardGrid, type CardGridProps } from '../CardGrid'

/** Grid for the skills of one source. Render each one as a `SkillCard`. */
export const SkillGrid = <Skill,>(props: CardGridProps<Skill>) => (
  <CardGrid
    gridClass="grid-cols-[repeat(auto-fill,minmax(300px,1fr))]"
    cellClass="h-24 min-w-0"
    {...props}
  />
)
