import { useState } from 'react'
import { useIntl } from 'react-intl'
import { hasPredefinedModels } from '../../core/providers/predefinedModels'
import type { SetView } from '../../shell/navigation/viewNavigator'
import { Button } from '../../ui/Button'
import { SwitchModelModal } from '../models/SwitchModelModal'
import { modelSettingsButtonsMessages as messages } from './messages'

export function ModelSettingsButtons({ setView }: { setView: SetView }) {
  const { formatMessage } = useIntl()
  const [isSwitching, setIsSwitching] = useState(false)
  return (
    <div className="flex flex-wrap gap-2">
      <Button size="sm" onClick={() => setIsSwitching(true)}>
        {formatMessage(messages.switchModels)}
      </Button>
      {!hasPredefinedModels() && (
        <Button variant="secondary" size="sm" onClick={() => setView('ConfigureProviders')}>
          {formatMessage(messages.configureProviders)}
        </Button>
      )}
      {isSwitching && (
        <SwitchModelModal
          sessionId={null}
          setView={setView}
          onClose={() => setIsSwitching(false)}
        />
      )}
    </div>
  )
}
