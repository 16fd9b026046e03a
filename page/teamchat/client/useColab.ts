import { useEffect } from 'react'
import { openColabConversation } from '../../core/aqo/openConversation'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { useStore } from '../../core/store'
import { colab } from './colab'

/** State of the team chat for its screen. Polls for as long as the screen is shown. */
export function useColab() {
  const status = useAqoStatus()
  const isSignedIn = status?.loggedIn
  const user = status?.user?.id ?? ''
  const state = useStore(colab)
  const messages = useStore(colab.messages)
  const details = useStore(colab.details)
  const previews = useStore(colab.previews)
  const { fileStates } = useStore(colab.downloads)
  const { sendingFrom, failures } = useStore(colab.outbox)
  const { uploads } = useStore(colab.outbox.uploads)
  const { activeId, conversations } = state
  const active = conversations.find(({ id }) => id === activeId) ?? null
  const activeLeadId = active?.lead_id ?? ''

  useEffect(() => {
    if (isSignedIn) return colab.followConversations(user)
    if (isSignedIn === false) colab.signOut(user)
  }, [isSignedIn, user])
  useEffect(() => {
    if (isSignedIn && activeId) return colab.followGroup(activeId)
  }, [isSignedIn, activeId])
  useEffect(() => {
    if (isSignedIn) return colab.details.followLead(activeLeadId)
  }, [isSignedIn, activeLeadId])
  useEffect(() => {
    openColabConversation.set(activeId)
    return () => openColabConversation.set('')
  }, [activeId])

  return {
    ...state,
    ...messages,
    ...details,
    ...previews,
    fileStates,
    isSignedIn,
    active,
    activeLeadId,
    uploads: uploads.filter(({ conversation }) => conversation === activeId),
    sending: sendingFrom.includes(colab.draftOf(activeId)),
    /** An unsent message matters more than later errors. */
    error: failures[activeId] ?? state.error ?? messages.loadError,
  }
}

export type Colab = ReturnType<typeof useColab>
