/*
 * Loads the skills for the default working folder through `useLoaded` and returns its value as
 * `skills` beside its other members.
 */
import { useEffect } from 'react'
import { useLoaded } from '../../core/hooks/useLoaded'
import { getDefaultWorkingDir } from '../../shell/navigation/newChatWorkingDir'
import { listSkillSources } from './skillSources'

/** Skills that are available in this window's folder. */
export function useInstalledSkills() {
  const { value: skills, ...list } = useLoaded(() => listSkillSources(getDefaultWorkingDir()))
  // `void` discards the result, since React takes whatever an effect returns for a cleanup
  // function.
  useEffect(() => void list.load(), [list.load])
  return { skills, ...list }
}
