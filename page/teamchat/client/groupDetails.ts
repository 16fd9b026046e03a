import { type ColabLead, fetchLeads } from '../../core/aqo/leads'
import { createStore } from '../../core/store'
import { unlessSame } from '../../core/unlessSame'
import { fetchFiles, fetchFollowUps, fetchMembers } from './imTools'
import { poll } from './polling'
import type { ColabAssignment, ColabFile, ColabMember, ColabStageMeta } from './records'

interface State {
  members: readonly ColabMember[]
  files: readonly ColabFile[]
  railLoading: boolean
  lead: ColabLead | null
  /** True until the deal's follow-ups have loaded for the first time. Later polls don't set it. */
  leadLoading: boolean
  follows: readonly ColabAssignment[]
  lastFollowUp: string
  stageMeta: ColabStageMeta | null
}

const noGroup = { members: [], files: [], railLoading: false }
const noLead = {
  lead: null,
  leadLoading: false,
  follows: [],
  lastFollowUp: '',
  stageMeta: null,
}

/** Returns a function that calls `load` until it has succeeded once. */
function untilLoaded(load: () => Promise<void>): () => Promise<void> {
  let isLoaded = false
  return async () => {
    if (!isLoaded) await load()
    isLoaded = true
  }
}

/** Members, files and deal of the open group. Stale responses for another group are dropped. */
export function createGroupDetails() {
  const store = createStore<State>({ ...noGroup, ...noLead })
  let group = ''
  let deal = ''

  async function loadMembers(conversation: string) {
    const members = await fetchMembers(conversation)
    if (conversation === group) store.set({ members: unlessSame(store.get().members, members) })
  }

  async function loadFiles(conversation: string) {
    const files = await fetchFiles(conversation)
    if (conversation === group) store.set({ files: unlessSame(store.get().files, files) })
  }

  async function loadLead(id: string) {
    const leads = await fetchLeads()
    if (id !== deal) return
    store.set({ lead: leads.find((lead) => lead.id === id) ?? null })
  }

  async function loadFollowUps(id: string) {
    const { follows, ...stage } = await fetchFollowUps(id)
    if (id !== deal) return
    store.set({ follows: unlessSame(store.get().follows, follows), ...stage })
  }

  /** Clears the last group's details, so that they aren't taken for those of this one. */
  function open(conversation: string) {
    if (conversation === group) return
    group = conversation
    store.set({ ...noGroup, railLoading: conversation !== '' })
  }

  return {
    ...store,
    loadMembers,
    loadFiles,
    open,

    /** Polls the members, and the files until they are known, until the returned function is called. */
    followGroup(conversation: string): () => void {
      open(conversation)
      const loadMissingFiles = untilLoaded(() => loadFiles(conversation))
      const load = () => Promise.all([loadMembers(conversation), loadMissingFiles()])
      return poll('members', load, {
        skipsHidden: true,
        onReady: () => store.set({ railLoading: false }),
      })
    },

    /** Polls the follow-ups, and the deal until it is known, until the returned function is called. */
    followLead(id: string): () => void {
      if (id !== deal) store.set({ ...noLead, leadLoading: id !== '' })
      deal = id
      if (!id) return () => {}
      const loadMissingLead = untilLoaded(() => loadLead(id))
      const load = () => Promise.all([loadFollowUps(id), loadMissingLead()])
      return poll('followUps', load, {
        skipsHidden: true,
        onReady: () => store.set({ leadLoading: false }),
      })
    },

    clear() {
      group = ''
      deal = ''
      store.set({ ...noGroup, ...noLead })
    },
  }
}
