import { type Ref, useEffect, useImperativeHandle, useMemo, useRef } from 'react'
import { useIntl } from 'react-intl'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { getDefaultWorkingDir } from '../../../shell/navigation/newChatWorkingDir'
import { MentionRow } from './MentionRow'
import { MentionStatus } from './MentionStatus'
import { getInsertText, type MentionItem } from './mentionItem'
import { mentionPopoverMessages as messages } from './messages'
import { rankMentions } from './ranking/rankMentions'
import { useMentionItems } from './useMentionItems'

export interface MentionPopoverHandle {
  /** Entries in display order; undefined while they load. */
  getDisplayFiles: () => readonly MentionItem[] | undefined
  selectFile: (index: number) => void
}

interface Props {
  ref: Ref<MentionPopoverHandle>
  /** DOM id of the list. Its options have the same id with their index, such as `list-0`. */
  id: string
  /** Text between the `@` or `/` and the caret. */
  query: string
  /** True after a `/`, which lists commands instead of agents and files. */
  isSlashCommand: boolean
  selectedIndex: number
  onSelectedIndexChange: (index: number) => void
  /** Receives the text that replaces the `@` or `/` and the query. */
  onSelect: (insertText: string) => void
  onClose: () => void
  workingDir?: string
  sessionId?: string
}

/**
 * List of agents and files, or of commands. Mounted only while it is open. The parent element
 * places its lower left corner above the text box.
 */
export function MentionPopover(props: Props) {
  const { ref, id, query, isSlashCommand, selectedIndex, sessionId } = props
  const { formatMessage } = useIntl()
  const workingDir = props.workingDir || getDefaultWorkingDir()
  const items = useMentionItems({ isSlashCommand, workingDir, sessionId })
  const entries = useMemo(
    () => items && rankMentions(items, query, workingDir),
    [items, query, workingDir],
  )

  function selectFile(index: number) {
    const entry = entries?.[index]
    if (!entry) return
    props.onSelect(getInsertText(entry))
    props.onClose()
  }
  useImperativeHandle(ref, () => ({ getDisplayFiles: () => entries, selectFile }))

  const choose = useStableCallback((index: number) => {
    props.onSelectedIndexChange(index)
    selectFile(index)
  })

  const list = useRef<HTMLDivElement>(null)
  const count = entries?.length
  useEffect(() => {
    list.current?.querySelector('[data-selected=true]')?.scrollIntoView({ block: 'nearest' })
  }, [selectedIndex, count])

  if (count === 0 && !query) return null
  return (
    <div
      data-side="top"
      className="popup flex max-h-80 min-h-0 w-lg max-w-full flex-col overflow-hidden rounded-xl border border-border-primary bg-background-primary text-sm shadow-lg dark:border-border-secondary"
    >
      <MentionStatus isSlashCommand={isSlashCommand} query={query} count={count} />
      {!!count && (
        <div
          ref={list}
          id={id}
          role="listbox"
          aria-label={formatMessage(messages.itemsFound, { count })}
          className="thin-scrollbar max-h-[280px] scroll-py-1 overflow-y-auto scroll-smooth p-1 pt-0"
        >
          {entries?.map((item, index) => (
            <MentionRow
              key={`${item.itemType} ${item.name} ${item.extra}`}
              id={`${id}-${index}`}
              item={item}
              index={index}
              isSelected={index === selectedIndex}
              onChoose={choose}
            />
          ))}
        </div>
      )}
    </div>
  )
}
