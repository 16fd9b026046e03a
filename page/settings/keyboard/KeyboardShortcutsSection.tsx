/*
 * Renders the shortcut settings as cards by category, with a row for each action, a card for the
 * reset and a notice that a restart is needed. Rows report edits, recorded keys and toggles to the
 * handlers here, which pass the changes on to useShortcuts and react when it reports success. The
 * keys themselves come from useShortcuts, so no second copy has to be kept in step. The action
 * being edited is a single value, so opening one recorder closes another.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { defaultKeyboardShortcuts, type ShortcutAction } from '../../../bridge/settings'
import { Button } from '../../ui/Button'
import { TitledCard } from '../../ui/TitledCard'
import { keyboardShortcutsMessages as messages } from './messages'
import { ShortcutRow } from './ShortcutRow'
import { needsRestart, shortcutActions, shortcutCategories } from './shortcutActions'
import { useShortcuts } from './useShortcuts'

export function KeyboardShortcutsSection() {
  const { formatMessage } = useIntl()
  const { shortcuts, assign, switchOff, resetAll } = useShortcuts()
  const [edited, setEdited] = useState<ShortcutAction>()
  const [showsRestart, setShowsRestart] = useState(false)

  // This return has to stay below the hooks, since React needs them to run in the same order on
  // each render.
  if (!shortcuts)
    return (
      <p role="status" className="text-sm text-text-quiet">
        {formatMessage(messages.loading)}
      </p>
    )

  async function toggle(action: ShortcutAction, isOn: boolean) {
    // Switching a shortcut off forgets its keys, so it comes back with the default ones.
    const keys = defaultKeyboardShortcuts[action] ?? ''
    // The two ways of assigning keys differ in the detail text of the conflict question: here it
    // speaks of enabling a shortcut, in record of saving one.
    const isDone = isOn
      ? await assign(action, keys, messages.shortcutConflictToggleDetail)
      : await switchOff(action)
    // A later change that needs no restart leaves the notice up, because the earlier one is still
    // waiting for it.
    if (isDone && needsRestart(action)) setShowsRestart(true)
  }
  async function record(action: ShortcutAction, accelerator: string) {
    // When the keys were not stored, the recorder stays open with them, so the user can try again
    // without pressing them anew.
    if (!(await assign(action, accelerator, messages.shortcutConflictSaveDetail))) return
    setEdited(undefined)
    if (needsRestart(action)) setShowsRestart(true)
  }
  async function reset() {
    // A reset can touch actions of both kinds, so it shows the notice without asking needsRestart.
    if (await resetAll()) setShowsRestart(true)
  }

  return (
    <div className="flex flex-col gap-4">
      {showsRestart && (
        // Sticky, so that the notice is visible wherever on the page the keys were changed.
        <div role="status" className="sticky top-0 z-10 -mb-2 bg-background-primary pb-2">
          <div className="flex items-start gap-4 rounded-xl border border-border-warning bg-background-warning/25 p-4 text-sm">
            <div className="flex-1">
              <h2 className="font-medium">{formatMessage(messages.restartRequired)}</h2>
              <p className="mt-1">{formatMessage(messages.restartDescription)}</p>
            </div>
            <Button variant="outline" size="sm" onClick={() => setShowsRestart(false)}>
              {formatMessage(messages.dismiss)}
            </Button>
          </div>
        </div>
      )}
      {shortcutCategories.map(({ category, title, description }) => (
        <TitledCard
          key={category}
          title={formatMessage(title)}
          description={formatMessage(description)}
        >
          <ul className="flex flex-col gap-4">
            {shortcutActions
              .filter((row) => row.category === category)
              .map((row) => (
                <ShortcutRow
                  key={row.action}
                  {...row}
                  shortcuts={shortcuts}
                  isEdited={row.action === edited}
                  onEdit={setEdited}
                  onRecord={record}
                  onToggle={toggle}
                />
              ))}
          </ul>
        </TitledCard>
      ))}
      <TitledCard
        title={formatMessage(messages.resetToDefaultsHeading)}
        description={formatMessage(messages.resetToDefaultsDescription)}
      >
        <Button variant="outline" size="sm" onClick={reset}>
          {formatMessage(messages.resetAllShortcuts)}
        </Button>
      </TitledCard>
    </div>
  )
}
