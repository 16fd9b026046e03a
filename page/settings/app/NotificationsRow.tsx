import { Bell } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { InlineButton } from '../../ui/InlineButton'
import { SettingRow } from '../SettingRow'
import { appearanceMessages, notificationsHelpMessages as messages } from './messages'

/** Notifications are allowed or blocked in the system's settings, so this row only opens those. */
export function NotificationsRow() {
  const { formatMessage } = useIntl()
  const [showsHelp, setShowsHelp] = useState(false)
  const openSettings = () =>
    hostBridge
      .openNotificationsSettings()
      .catch((error) => console.error('Failed to open notification settings:', error))
  const link = (
    <InlineButton key="link" onClick={() => setShowsHelp(true)}>
      {formatMessage(appearanceMessages.notificationsConfigGuide)}
    </InlineButton>
  )
  return (
    <SettingRow
      title={formatMessage(appearanceMessages.notificationsTitle)}
      description={formatMessage(appearanceMessages.notificationsDescription, { link })}
    >
      <Button variant="outline" size="sm" onClick={openSettings}>
        <Bell />
        {formatMessage(appearanceMessages.notificationsOpenSettings)}
      </Button>
      <NotificationsHelp isOpen={showsHelp} onClose={() => setShowsHelp(false)} />
    </SettingRow>
  )
}

function NotificationsHelp({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const { formatMessage } = useIntl()
  const [lead, ...steps] =
    hostBridge.platform === 'darwin'
      ? [
          messages.notificationsModalMacInstructions,
          messages.notificationsModalMacStep1,
          messages.notificationsModalMacStep2,
          messages.notificationsModalMacStep3,
          messages.notificationsModalMacStep4,
        ]
      : [
          messages.notificationsModalWinInstructions,
          messages.notificationsModalWinStep1,
          messages.notificationsModalWinStep2,
          messages.notificationsModalWinStep3,
          messages.notificationsModalWinStep4,
        ]
  return (
    <Dialog open={isOpen} onOpenChange={(open) => !open && onClose()}>
      <DialogContent aria-describedby={undefined} className="sm:max-w-md">
        <DialogHeader>
          <DialogTitle className="flex items-center gap-2">
            <Bell className="size-5" />
            {formatMessage(messages.notificationsModalTitle)}
          </DialogTitle>
        </DialogHeader>
        <div className="text-sm">
          <p>{formatMessage(lead)}</p>
          <ol className="mt-2 list-decimal space-y-1 pl-5">
            {steps.map((step) => (
              <li key={step.id}>{formatMessage(step)}</li>
            ))}
          </ol>
        </div>
        <DialogFooter>
          <Button variant="outline" onClick={onClose}>
            {formatMessage(messages.close)}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
