import { type ReactNode, useRef } from 'react'
import { useNearView } from '../../core/useNearView'
import { skillRowLook } from './SkillRow'

/** Fills whole rows, whether they have one card or five. */
const partLength = 60

interface Props<Skill> {
  skills: readonly Skill[]
  /** Draws one of them, as a `SkillRow`. */
  children: (skill: Skill, at: number) => ReactNode
}

/** The skills of one origin, which may be thousands. */
export function SkillGrid<Skill>({ skills, children }: Props<Skill>) {
  const parts = Array.from({ length: Math.ceil(skills.length / partLength) }, (_, part) =>
    skills.slice(part * partLength, (part + 1) * partLength),
  )
  return (
    <div className="flex flex-col gap-3">
      {parts.map((part, at) => (
        <Part key={at} skills={part}>
          {children}
        </Part>
      ))}
    </div>
  )
}

/** Far from sight it only keeps the room for its cards. */
function Part<Skill>({ skills, children }: Props<Skill>) {
  const list = useRef<HTMLUListElement>(null)
  const isNear = useNearView(list)
  return (
    <ul ref={list} className="grid grid-cols-[repeat(auto-fill,minmax(300px,1fr))] gap-3">
      {skills.map((skill, at) =>
        isNear ? children(skill, at) : <li key={at} className={skillRowLook} />,
      )}
    </ul>
  )
}
