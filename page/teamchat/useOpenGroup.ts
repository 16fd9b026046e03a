import { useEffect } from 'react'
import { useNavigate, useSearchParams } from 'react-router'
import { teamChatPath } from '../shell/navigation/chatPaths'
import { colab } from './client/colab'

/**
 * Opens the group named in the address. When another group opens by itself, such as after a change
 * of user, updates the address, from which the sidebar reads the open group.
 */
export function useOpenGroup(activeId: string): void {
  const navigate = useNavigate()
  const wanted = useSearchParams()[0].get('conv')
  useEffect(() => {
    if (wanted) colab.setActiveId(wanted)
  }, [wanted])
  useEffect(() => {
    // `activeId` is stale until the group that the address has just opened is rendered.
    const isShown = activeId !== '' && activeId === colab.get().activeId
    if (isShown && activeId !== wanted) navigate(teamChatPath(activeId), { replace: true })
  }, [activeId, wanted, navigate])
}
