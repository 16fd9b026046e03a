import { AccountPage, type AccountTab } from '../../platforms/account/AccountPage'
import { useCloseHandler } from './closeRoute'

/** Also rendered by the settings, which pass the tab. */
export const AccountRoute = ({ tab }: { tab?: AccountTab }) => (
  <AccountPage onClose={useCloseHandler()} initialTab={tab} />
)
