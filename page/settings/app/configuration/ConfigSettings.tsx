/*
 * Shows a card whose dialog lists the editable configuration values, one `ConfigEntryRow` each.
 * Unsaved texts live here in `edits`, so that the reset button and the unsaved question can cover
 * all rows at once, while each row writes its own value. A row's `onEdit` leads to `edit`, which
 * keeps a text only if it differs from the stored value, so typing the old value back clears the
 * mark.
 */
import { SlidersHorizontal } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { Button } from '../../../ui/Button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../../ui/Dialog'
import { ScrollArea } from '../../../ui/ScrollArea'
import { TitledCard } from '../../../ui/TitledCard'
import { showSuccessToast } from '../../../ui/toasts/showToast'
import { useUnsavedQuestion } from '../../../ui/useUnsavedQuestion'
import { ConfigEntryRow } from './ConfigEntryRow'
import { isEditableEntry, textOfValue } from './editableEntries'
import { configSettingsMessages as messages } from './messages'

/** Unsaved text by configuration key. */
type Edits = Readonly<Record<string, string>>

/** Edits the plain values of the backend's configuration, saving each one on its own. */
export function ConfigSettings() {
  const { formatMessage } = useIntl()
  const { config, refreshConfig } = useConfig()
  const [isOpen, setIsOpen] = useState(false)
  const [edits, setEdits] = useState<Edits>({})
  // Keeps the rows in place, as the backend may return the keys in another order after each change.
  const [order, setOrder] = useState<readonly string[]>([])
  // React allows a component to set its own state while rendering and then renders it again at
  // once. The length check ends this: on the next pass the new keys are in `order`. With an order
  // of a, b and a configuration listing c, a, b, only c is added, at the end.
  const added = Object.keys(config).filter((key) => !order.includes(key))
  if (added.length > 0) setOrder([...order, ...added])

  // A missing provider reads as blank text, which picks the description without a name.
  const provider = textOfValue(config.QEM_PROVIDER)
  const description = provider
    ? formatMessage(messages.descriptionWithProvider, { provider })
    : formatMessage(messages.description)
  // `order` never shrinks, so keys that have left the configuration are filtered out here. One
  // that comes back takes its old place.
  const keys = order.filter((key) => key in config && isEditableEntry(key, config))

  // Opens at once with the values at hand instead of waiting for the refresh. A failed refresh is
  // only logged and leaves the dialog open.
  function open() {
    setIsOpen(true)
    refreshConfig().catch((error) => console.error('Failed to load the configuration:', error))
  }
  function edit(key: string, text: string | undefined) {
    // Taking the key out first serves both cases: undefined or the stored text leaves it out,
    // other text puts it back. For a stored 5, typing "57" adds an entry and going back to "5"
    // removes it. The updater form works on the latest edits, so changes from several rows in a
    // short time don't undo each other.
    setEdits(({ [key]: _before, ...others }) =>
      text === undefined || text === textOfValue(config[key]) ? others : { ...others, [key]: text },
    )
  }
  // Drops only the unsaved texts; values that a row has already saved stay saved.
  function reset() {
    setEdits({})
    showSuccessToast({
      title: formatMessage(messages.configReset),
      msg: formatMessage(messages.configResetMsg),
    })
  }
  function dismiss() {
    setEdits({})
    setIsOpen(false)
  }
  const isModified = Object.keys(edits).length > 0
  const { question } = useUnsavedQuestion(() => isOpen && isModified, dismiss)

  return (
    <TitledCard
      title={
        <span className="flex items-center gap-2">
          <SlidersHorizontal className="size-4" />
          {formatMessage(messages.title)}
        </span>
      }
      description={description}
    >
      <Button variant="outline" size="sm" onClick={open}>
        {formatMessage(messages.editConfiguration)}
      </Button>
      <Dialog open={isOpen} onOpenChange={(open) => !open && dismiss()}>
        <DialogContent className="flex max-h-[85dvh] flex-col sm:max-w-2xl">
          <DialogHeader>
            <DialogTitle>{formatMessage(messages.configurationEditor)}</DialogTitle>
            <DialogDescription className="pt-1">{description}</DialogDescription>
          </DialogHeader>
          <ScrollArea className="-mx-6 min-h-0" paddingX={6} paddingY={1}>
            <div className="flex flex-col gap-3">
              {keys.length === 0 && (
                <p className="text-sm text-text-quiet">{formatMessage(messages.noSettings)}</p>
              )}
              {keys.map((key) => (
                <ConfigEntryRow
                  key={key}
                  configKey={key}
                  stored={config[key]}
                  edited={edits[key]}
                  onEdit={edit}
                />
              ))}
            </div>
          </ScrollArea>
          <DialogFooter>
            {isModified && (
              <Button variant="outline" className="sm:mr-auto" onClick={reset}>
                {formatMessage(messages.resetChanges)}
              </Button>
            )}
            <Button onClick={() => setIsOpen(false)}>{formatMessage(messages.done)}</Button>
          </DialogFooter>
        </DialogContent>
        {question}
      </Dialog>
    </TitledCard>
  )
}
