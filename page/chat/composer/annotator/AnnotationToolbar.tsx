import {
  Circle,
  Grid3x3,
  type LucideIcon,
  MoveUpRight,
  Pencil,
  Redo2,
  Square,
  Trash2,
  Type,
  Undo2,
} from 'lucide-react'
import { Dialog, ToggleGroup } from 'radix-ui'
import type { ComponentProps, ReactNode } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { chooseTool, clear, type Drawing, redo, undo } from './drawing'
import { annotateMessages as messages } from './messages'
import { type AnnotationTool, colors, tools, widths } from './palette'

interface Props {
  drawing: Drawing
  change: (change: (drawing: Drawing) => Drawing) => void
  onCancel: () => void
  onConfirm: () => void
}

const toolIcons: Record<AnnotationTool, LucideIcon> = {
  pen: Pencil,
  arrow: MoveUpRight,
  rect: Square,
  ellipse: Circle,
  text: Type,
  mosaic: Grid3x3,
}

const dotSizes = { 3: 4, 6: 8, 12: 12 }

const toolClass =
  'flex size-8 cursor-pointer items-center justify-center rounded-md text-white/80 transition-colors hover:bg-white/10 aria-checked:bg-white/25 aria-checked:text-white aria-disabled:cursor-default aria-disabled:bg-transparent aria-disabled:text-white/30'

/** Tools, colours and line widths, then undo, redo, clear, cancel and confirm. */
export function AnnotationToolbar({ drawing, change, onCancel, onConfirm }: Props) {
  const { formatMessage } = useIntl()
  const isEmpty = drawing.annotations.length === 0

  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-1 px-4 py-2.5">
      <Dialog.Title className="font-medium max-xl:sr-only">
        {formatMessage(messages.title)}
      </Dialog.Title>
      <Choice value={drawing.tool}>
        {tools.map((tool) => {
          const Icon = toolIcons[tool]
          const name = formatMessage(messages[tool])
          return (
            <Hint key={tool} text={name}>
              <ToggleGroup.Item
                value={tool}
                aria-label={name}
                data-testid={`annotate-tool-${tool}`}
                onClick={() => change((now) => chooseTool(now, tool))}
                className={toolClass}
              >
                <Icon className="size-4" />
              </ToggleGroup.Item>
            </Hint>
          )
        })}
      </Choice>
      <Choice value={drawing.color} className="gap-2">
        {colors.map((color) => (
          <ToggleGroup.Item
            key={color}
            value={color}
            aria-label={color}
            onClick={() => change((now) => ({ ...now, color }))}
            className="size-5 cursor-pointer rounded-full border border-white/40 ring-white ring-offset-2 ring-offset-neutral-900 aria-checked:ring-2"
            style={{ backgroundColor: color }}
          />
        ))}
      </Choice>
      <Choice value={String(drawing.width)}>
        {widths.map((width) => (
          <ToggleGroup.Item
            key={width}
            value={String(width)}
            aria-label={formatMessage(messages.width, { n: width })}
            onClick={() => change((now) => ({ ...now, width }))}
            className={toolClass}
          >
            <span
              className="rounded-full bg-current"
              style={{ width: dotSizes[width], height: dotSizes[width] }}
            />
          </ToggleGroup.Item>
        ))}
      </Choice>
      <div className="flex gap-1">
        <ActionButton
          text={formatMessage(messages.undo)}
          isDisabled={isEmpty}
          onClick={() => change(undo)}
        >
          <Undo2 className="size-4" />
        </ActionButton>
        <ActionButton
          text={formatMessage(messages.redo)}
          isDisabled={drawing.undone.length === 0}
          onClick={() => change(redo)}
        >
          <Redo2 className="size-4" />
        </ActionButton>
        <ActionButton
          text={formatMessage(messages.clear)}
          isDisabled={isEmpty}
          onClick={() => change(clear)}
        >
          <Trash2 className="size-4" />
        </ActionButton>
      </div>
      <div className="ml-auto flex gap-2">
        <Button
          size="sm"
          variant="ghost"
          data-testid="annotate-cancel"
          onClick={onCancel}
          className="hover:bg-white/10 dark:hover:bg-white/10"
        >
          {formatMessage(messages.cancel)}
        </Button>
        <Button
          size="sm"
          data-testid="annotate-confirm"
          onClick={onConfirm}
          className="bg-white text-neutral-900 hover:bg-white/85"
        >
          {formatMessage(messages.confirm)}
        </Button>
      </div>
    </div>
  )
}

/** A group with one selected item; the arrow keys move the selection. */
const Choice = ({
  className,
  ...rest
}: {
  value: string
  className?: string
  children: ReactNode
}) => (
  <ToggleGroup.Root type="single" className={cn('flex items-center gap-1', className)} {...rest} />
)

const Hint = ({
  text,
  children,
}: {
  text: string
  children: ComponentProps<typeof TooltipWrapper>['children']
}) => (
  <TooltipWrapper tooltipContent={text} side="bottom" className="z-10001">
    {children}
  </TooltipWrapper>
)

interface ActionButtonProps {
  text: string
  isDisabled: boolean
  onClick: () => void
  children: ReactNode
}

/** `aria-disabled` instead of `disabled` keeps the focus on the button after the last step. */
const ActionButton = ({ text, isDisabled, onClick, children }: ActionButtonProps) => (
  <Hint text={text}>
    <button
      type="button"
      aria-label={text}
      data-steps
      aria-disabled={isDisabled}
      onClick={onClick}
      className={toolClass}
    >
      {children}
    </button>
  </Hint>
)
