import { useCloseHandler } from './closeRoute'
import { providerSettingsMessages } from './messages'
import { PlainScreen } from './PlainScreen'

/** Belongs to the settings, but fills the window. */
export function ConfigureProvidersRoute() {
  const close = useCloseHandler('/settings')
  return <PlainScreen title={providerSettingsMessages.configurationSettings} onClose={close} />
}
