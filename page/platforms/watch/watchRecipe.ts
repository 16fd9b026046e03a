import type { Recipe } from '../../../protocol/records/recipes'
import { clockKey, dayKey } from '../../core/localTime'
import { listRecipes, saveRecipe } from '../../core/recipes/recipes'
import { isWatchSessionName, watchTitle } from '../../core/session/watchSessionName'
import { buildStageBriefs } from './stageBriefs'
import { vorraBasePrompt } from './vorraBasePrompt'

/** Ids from the time when each stage had a recipe of its own. */
export const isLegacyRecipe = (id = ''): boolean =>
  /^aqo-watch-(restricted|l[123]|c[0-3]|platform|unknown)$/.test(id)

function buildWatchRecipe(now: Date): Recipe {
  return {
    version: '2.0.0',
    title: `${watchTitle} · ${dayKey(now).slice(5)} ${clockKey(now).slice(0, 5)}`,
    description:
      'QEM-VORRA 值守：待办、交办和事件，每件事带可核对的判据；经验写进平台，不留在聊天里。',
    instructions: `${vorraBasePrompt}\n${buildStageBriefs()}`,
    prompt:
      '按四步做一次值守巡检：最多三条，每条给一个可以直接做的动作；没有需要处理的事时只说："现在没有需要你处理的事。"',
    activities: [
      '汇总三个队列：我的待办、我的交办、未读事件',
      '最多给出三条，每条一个可以直接执行的动作',
    ],
    settings: { max_turns: 12 },
  }
}

/** Updates the watch's recipe in the library, or saves it there, and returns its id. */
export async function ensureWatchRecipe(boundRecipeId?: string): Promise<string> {
  const recipe = buildWatchRecipe(new Date())
  const library = (await listRecipes()).filter(({ id }) => !isLegacyRecipe(id))
  const known =
    library.find(({ id }) => id === boundRecipeId) ??
    // The recipe may have been saved for a session that then couldn't be created.
    library.find((saved) => isWatchSessionName(saved.recipe.title))
  const replaced = known && (await saveRecipe(recipe, known.id).catch(() => undefined))
  return (replaced ?? (await saveRecipe(recipe))).id
}
