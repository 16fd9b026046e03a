import { createStore, useStore } from '../../../core/store'
import type { NavProjectGroup } from './navProjectGroup'

/** Number of project groups shown at first, and added by each "show more". */
const step = 5

/** Kept outside the component, which unmounts when the sidebar closes. */
const store = createStore({ count: step })

/** Limits the list of project groups. A search shows all that match. */
export function useShownGroups(groups: readonly NavProjectGroup[], isSearching: boolean) {
  const { count } = useStore(store)
  const shown = isSearching ? groups : groups.slice(0, count)
  const hidden = groups.length - shown.length
  const more = Math.min(step, hidden)
  return {
    shown,
    hidden,
    /** Number of groups that `showMore` adds. */
    more,
    showMore: () => store.set({ count: count + more }),
    showFewer: count > step ? () => store.set({ count: step }) : undefined,
  }
}
