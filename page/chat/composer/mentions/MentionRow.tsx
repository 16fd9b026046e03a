import { memo } from 'react'
import { cn } from '../../../ui/cn'
import type { MentionItem } from './mentionItem'
import { mentionItemIcon } from './mentionItemIcon'

interface Props {
  id: string
  item: MentionItem
  index: number
  isSelected: boolean
  onChoose: (index: number) => void
}

export const MentionRow = memo(function MentionRow(props: Props) {
  const { id, item, index, isSelected, onChoose } = props
  const { icon: Icon, color } = mentionItemIcon(item)
  return (
    <button
      type="button"
      id={id}
      role="option"
      aria-selected={isSelected}
      data-selected={isSelected}
      tabIndex={-1}
      // Keeps the focus in the text box.
      onMouseDown={(event) => event.preventDefault()}
      onClick={() => onChoose(index)}
      className={cn(
        'flex w-full cursor-pointer items-center gap-3 rounded-lg px-2 py-1.5 text-left [contain-intrinsic-height:48px] [content-visibility:auto] hover:bg-background-secondary/60',
        isSelected && 'bg-background-secondary',
      )}
    >
      <Icon
        className="size-4 shrink-0"
        style={{ color: `light-dark(${color}, color-mix(in oklab, ${color}, white 35%))` }}
      />
      <span className="min-w-0 flex-1">
        <span className="block truncate font-medium">{item.name}</span>
        <span className="block truncate text-text-secondary text-xs">{item.extra}</span>
      </span>
    </button>
  )
})
