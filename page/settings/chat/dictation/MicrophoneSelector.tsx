/*
 * Lets the user pick a microphone and test it with a live level display. Until the devices are
 * known nothing is shown, and without access there is only a button that asks for it. The choice
 * is owned by the parent, while the test runs in a meter that this component creates and stops.
 * The meter is also a store, from which the button learns whether a test is running and the
 * display gets its level.
 */
import { Mic, Square } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../core/errors'
import { useStore } from '../../../core/store'
import { Button } from '../../../ui/Button'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { Bar } from '../../Bar'
import { ChoiceMenu } from '../../ChoiceMenu'
import { SettingRow } from '../../SettingRow'
import { microphoneSelectorMessages as messages } from './messages'
import { createMicrophoneMeter, testMs } from './microphoneMeter'
import { useMicrophones } from './useMicrophones'

/**
 * Stands for the default in the menu only. It is turned back into an empty string before it
 * reaches the parent.
 */
const systemDefault = 'system_default'

interface Props {
  /** Empty for the system's default microphone. */
  selectedDeviceId: string
  onDeviceChange: (deviceId: string) => void
}

export function MicrophoneSelector({ selectedDeviceId, onDeviceChange }: Props) {
  const { formatMessage } = useIntl()
  const { microphones, hasAccess, askForAccess } = useMicrophones()
  // Passing the function itself makes React call it once, on the first render, so the same meter
  // lasts as long as the component.
  const [meter] = useState(createMicrophoneMeter)
  const { isTesting } = useStore(meter)
  // Returns stop as the cleanup, which ends a running test when the settings are left. React calls
  // it without an object, so it must not rely on "this".
  useEffect(() => meter.stop, [meter])
  const title = formatMessage(messages.microphone)

  // Runs work that may be refused or fail, such as asking for access, and reports the error in the
  // log and as a toast. It never rejects, so click handlers needn't handle its result.
  async function attempt(failure: string, work: () => Promise<void>) {
    try {
      await work()
    } catch (error) {
      console.error(failure, error)
      showErrorToast({ title, msg: getErrorMessage(error) })
    }
  }

  if (!microphones) return null
  if (!hasAccess)
    return (
      <SettingRow title={title} description={formatMessage(messages.grantAccessDescription)}>
        <Button
          variant="outline"
          size="sm"
          onClick={() => attempt('Microphone permission denied:', askForAccess)}
        >
          <Mic />
          {formatMessage(messages.grantAccess)}
        </Button>
      </SettingRow>
    )

  // Undefined if the stored microphone isn't in the list, for instance because it is unplugged.
  // The menu then shows the system default, but the stored id is left unchanged.
  const chosen = microphones.find(({ deviceId }) => deviceId === selectedDeviceId)
  // A device without a label still needs a name: the selected one is called so, and the others are
  // numbered by their place in the list, so the second one gets 2.
  const options = microphones.map(({ deviceId, label }, index) => ({
    value: deviceId,
    label:
      label ||
      (deviceId === selectedDeviceId
        ? formatMessage(messages.selectedMicrophone)
        : formatMessage(messages.microphoneLabel, { index: index + 1 })),
  }))
  // For a microphone that isn't available this passes undefined instead of its id, so the test
  // matches the default shown in the menu.
  const toggleTest = () =>
    isTesting
      ? meter.stop()
      : attempt('Mic test failed:', () => meter.start(chosen && selectedDeviceId))
  return (
    <div className="flex flex-col gap-3">
      <SettingRow title={title} description={formatMessage(messages.chooseDescription)}>
        <div className="flex min-w-0 gap-2">
          <ChoiceMenu
            name={title}
            options={[
              { value: systemDefault, label: formatMessage(messages.systemDefault) },
              ...options,
            ]}
            value={chosen ? selectedDeviceId : systemDefault}
            onChoose={(id) => onDeviceChange(id === systemDefault ? '' : id)}
          />
          <Button variant="outline" onClick={toggleTest}>
            {isTesting ? <Square /> : <Mic />}
            {formatMessage(isTesting ? messages.stop : messages.test)}
          </Button>
        </div>
      </SettingRow>
      {isTesting && <LevelMeter meter={meter} />}
    </div>
  )
}

/**
 * Mounted only during a test, so it needs no state for an idle meter.
 */
function LevelMeter({ meter }: { meter: ReturnType<typeof createMicrophoneMeter> }) {
  const { formatMessage } = useIntl()
  const { level } = useStore(meter)
  // The level is used directly as the filled share of the bar. The duration is rounded up to whole
  // seconds, so 4500 ms would read as 5.
  return (
    <div>
      <Bar share={level} data-testid="microphone-level" />
      <p className="mt-1 text-text-quiet text-xs">
        {formatMessage(messages.speakToTest, { seconds: Math.ceil(testMs / 1000) })}
      </p>
    </div>
  )
}
