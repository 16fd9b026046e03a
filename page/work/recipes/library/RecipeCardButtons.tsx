import {
  Clock,
  ExternalLink,
  LoaderCircle,
  type LucideIcon,
  Pencil,
  Play,
  Share2,
  Terminal,
  Trash2,
} from 'lucide-react'
import type { ReactNode } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import type { SavedRecipe } from '../../../../protocol/records/recipes'
import { Button, type ButtonProps } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../ui/DropdownMenu'
import { exportToFileLabel } from '../../../ui/messages'
import { recipesViewMessages as messages } from './messages'

export type RecipeAction =
  | 'slashCommand'
  | 'use'
  | 'openInNewWindow'
  | 'edit'
  | 'copyDeeplink'
  | 'copyYaml'
  | 'exportToFile'
  | 'schedule'
  | 'delete'

export type OnRecipeAction = (action: RecipeAction, entry: SavedRecipe) => void

interface Props {
  entry: SavedRecipe
  isStarting: boolean
  onAction: OnRecipeAction
}

export function RecipeCardButtons({ entry, isStarting, onAction }: Props) {
  const { schedule_cron, slash_command } = entry
  const renderButton = (
    action: RecipeAction,
    label: MessageDescriptor,
    icon: LucideIcon,
    look?: Partial<ButtonProps>,
  ) => <IconButton label={label} icon={icon} onClick={() => onAction(action, entry)} {...look} />
  return (
    <div className="flex flex-wrap items-center gap-1.5">
      {renderButton(
        'slashCommand',
        slash_command ? messages.editSlashCommand : messages.addSlashCommand,
        Terminal,
        { variant: slash_command ? 'default' : 'outline' },
      )}
      {renderButton('use', messages.useRecipe, isStarting ? LoaderCircle : Play, {
        variant: 'default',
        'aria-busy': isStarting,
      })}
      {renderButton('openInNewWindow', messages.openInNewWindow, ExternalLink)}
      {renderButton('edit', messages.editRecipe, Pencil)}
      <ShareMenu onSelect={(action) => onAction(action, entry)} />
      {renderButton(
        'schedule',
        schedule_cron ? messages.editSchedule : messages.addSchedule,
        Clock,
        { variant: schedule_cron ? 'default' : 'outline' },
      )}
      {renderButton('delete', messages.deleteRecipe, Trash2, {
        variant: 'ghost',
        className: 'text-text-danger',
      })}
    </div>
  )
}

interface IconButtonProps extends ButtonProps {
  label: MessageDescriptor
  icon: LucideIcon
}

function IconButton({ label, icon: Icon, className, ...rest }: IconButtonProps) {
  const text = useIntl().formatMessage(label)
  return (
    <Button
      variant="outline"
      size="sm"
      // Native tooltip, since thousands of our own would make long lists slow.
      title={text}
      aria-label={text}
      className={cn('w-10 px-0!', className)}
      {...rest}
    >
      <Icon className={Icon === LoaderCircle ? 'animate-spin' : undefined} />
    </Button>
  )
}

function ShareMenu({ onSelect }: { onSelect: (action: RecipeAction) => void }) {
  const { formatMessage } = useIntl()
  const renderItem = (action: RecipeAction, label: MessageDescriptor): ReactNode => (
    <DropdownMenuItem onSelect={() => onSelect(action)}>{formatMessage(label)}</DropdownMenuItem>
  )
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <IconButton label={messages.shareRecipe} icon={Share2} />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        {renderItem('copyDeeplink', messages.copyDeeplink)}
        {renderItem('copyYaml', messages.copyYaml)}
        <DropdownMenuSeparator />
        {renderItem('exportToFile', exportToFileLabel)}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
