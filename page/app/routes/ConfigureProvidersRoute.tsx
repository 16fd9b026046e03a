import { ProviderSettings } from '../../providers/providerSettings/ProviderSettings'
import { useCloseHandler } from './closeRoute'

/** The provider settings as a full screen; closing leads back to the settings. */
export const ConfigureProvidersRoute = () => (
  <ProviderSettings onClose={useCloseHandler('/settings')} />
)
