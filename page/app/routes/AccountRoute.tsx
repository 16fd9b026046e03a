import { AccountPage, type AccountTab } from '../../platforms/account/AccountPage'
import { useCloseHandler } from './closeRoute'

/** The settings show it too, for a section of theirs. */
export const AccountRoute = ({ tab }: { tab?: AccountTab }) => (
  <AccountPage onClose={useCloseHandler()} initialTab={tab} />
)
