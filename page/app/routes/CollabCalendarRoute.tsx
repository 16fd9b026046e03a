import { colabMessages } from './messages'
import { PlainScreen } from './PlainScreen'

export const CollabCalendarRoute = () => <PlainScreen title={colabMessages.menuCalendar} />
