import { ProviderSettings } from '../../providers/grid/ProviderSettings'
import { useCloseHandler } from './closeRoute'

/** Belongs to the settings, but fills the window. */
export const ConfigureProvidersRoute = () => (
  <ProviderSettings onClose={useCloseHandler('/settings')} />
)
