/*
 * Shows the skills screen and supplies its market dialog and its update action.
 */
import { useConfig } from '../../core/config/ConfigProvider'
import { updateAdapters } from '../../platforms/adapters/updateAdapters'
import { AqoSkillMarketModal } from '../../platforms/market/AqoSkillMarketModal'
import { hasAqoBackend } from '../../platforms/useAqoBackend'
import { SkillsView } from '../../work/skills/SkillsView'

export function SkillsRoute() {
  const config = useConfig()
  // Without a backend this resolves to a falsy value and `updateAdapters` is never called.
  const updateTools = async () => (await hasAqoBackend()) && updateAdapters(config)
  return <SkillsView market={AqoSkillMarketModal} updateTools={updateTools} />
}
