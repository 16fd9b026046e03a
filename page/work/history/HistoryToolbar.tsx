import { useEffect, useId, useRef } from 'react'
import { useIntl } from 'react-intl'
import type { SessionListItem } from '../../core/session/sessionList'
import { Button } from '../../ui/Button'
import { Switch } from '../../ui/Switch'
import { takeOverFocus } from '../../ui/takeOverFocus'
import { sessionsMessages as messages } from './messages'
import { isAllSelected, type Selection, selectAll } from './selection'

interface Props {
  sessions: readonly SessionListItem[]
  selection?: Selection
  setSelection: (selection?: Selection) => void
  includeAcp: boolean
  setIncludeAcp: (includeAcp: boolean) => void
  onImport: () => void
  onDelete: () => void
}

const noSelection: Selection = new Map()

export function HistoryToolbar(props: Props) {
  const { sessions, selection, setSelection, includeAcp, setIncludeAcp } = props
  const { formatMessage } = useIntl()
  const switchId = useId()
  const firstButton = useFocusAfterChange(selection !== undefined)
  const areAllSelected = selection && isAllSelected(selection, sessions)

  return (
    <div className="flex min-h-8 w-full flex-wrap items-center gap-2 text-sm">
      <label htmlFor={switchId} className="mr-auto flex cursor-pointer items-center gap-2">
        <Switch id={switchId} checked={includeAcp} onCheckedChange={setIncludeAcp} />
        {formatMessage(messages.includeAcp)}
      </label>
      {/* Wrapped in a group, so that the buttons move to the next line together. */}
      <div className="flex items-center gap-2">
        {selection ? (
          <>
            <span role="status" className="pr-2 text-text-quiet">
              {formatMessage(messages.selectSelectedCount, { count: selection.size })}
            </span>
            <Button
              ref={firstButton}
              variant="outline"
              size="sm"
              onClick={() =>
                setSelection(areAllSelected ? noSelection : selectAll(selection, sessions))
              }
            >
              {formatMessage(areAllSelected ? messages.selectNone : messages.selectAll)}
            </Button>
            <Button
              variant="destructive"
              size="sm"
              disabled={selection.size === 0}
              onClick={props.onDelete}
            >
              {formatMessage(messages.deleteMultipleTitle)}
            </Button>
            <Button variant="ghost" size="sm" onClick={() => setSelection()}>
              {formatMessage(messages.cancel)}
            </Button>
          </>
        ) : (
          <>
            <Button
              ref={firstButton}
              variant="outline"
              size="sm"
              onClick={() => setSelection(noSelection)}
            >
              {formatMessage(messages.select)}
            </Button>
            <Button variant="outline" size="sm" onClick={props.onImport}>
              {formatMessage(messages.import)}
            </Button>
          </>
        )}
      </div>
    </div>
  )
}

/** Focuses the first button of the new mode, since the clicked button is gone. */
function useFocusAfterChange(mode: unknown) {
  const button = useRef<HTMLButtonElement>(null)
  const previous = useRef(mode)
  useEffect(() => {
    if (previous.current !== mode) takeOverFocus(button.current)
    previous.current = mode
  }, [mode])
  return button
}
