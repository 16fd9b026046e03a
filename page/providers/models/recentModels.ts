import type { RecentModel } from '../../../bridge/settings'
import { changePartOfSetting } from '../../core/settings/changePartOfSetting'
import { useSetting } from '../../core/settings/useSetting'

const longestList = 5

const isSameModel = (one: RecentModel, other: RecentModel) =>
  one.provider === other.provider && one.model === other.model

/** The models that were chosen last, except the current one. */
export const useRecentModels = (current: RecentModel): RecentModel[] =>
  (useSetting('recentModels') ?? []).filter((recent) => !isSameModel(recent, current))

export function updateRecentModels(
  recent: readonly RecentModel[],
  provider: string,
  model: string,
): RecentModel[] {
  const newest = { provider, model }
  return [newest, ...recent.filter((entry) => !isSameModel(entry, newest))].slice(0, longestList)
}

/** Adds a model to the list of recent ones, which all windows share. */
export async function rememberModel(provider: string, model: string): Promise<void> {
  try {
    await changePartOfSetting('recentModels', (recent) =>
      updateRecentModels(recent ?? [], provider, model),
    )
  } catch (error) {
    console.error('Failed to store the recent models:', error)
  }
}
