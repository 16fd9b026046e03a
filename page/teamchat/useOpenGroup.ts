import { useEffect } from 'react'
import { useNavigate, useSearchParams } from 'react-router'
import { teamChatPath } from '../shell/navigation/paths'
import { colab } from './client/colab'

/**
 * Opens the group that the address names. When another one opens by itself, such as after a change
 * of user, the address follows: by it the sidebar tells which group is open.
 */
export function useOpenGroup(activeId: string): void {
  const navigate = useNavigate()
  const wanted = useSearchParams()[0].get('conv')
  useEffect(() => {
    if (wanted) colab.setActiveId(wanted)
  }, [wanted])
  useEffect(() => {
    // What the address has just opened isn't drawn yet.
    const isShown = activeId !== '' && activeId === colab.get().activeId
    if (isShown && activeId !== wanted) navigate(teamChatPath(activeId), { replace: true })
  }, [activeId, wanted, navigate])
}
