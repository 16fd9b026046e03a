import { CardGrid, type CardGridProps } from '../CardGrid'

/** The skills of one origin, each drawn as a `SkillCard`. */
export const SkillGrid = <Skill,>(props: CardGridProps<Skill>) => (
  <CardGrid
    columns="grid-cols-[repeat(auto-fill,minmax(300px,1fr))]"
    place="h-24 min-w-0"
    {...props}
  />
)
