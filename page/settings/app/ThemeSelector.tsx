import { type LucideIcon, Monitor, Moon, Sparkles, Sun } from 'lucide-react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { type ThemePreference, useTheme } from '../../ui/theme/ThemeProvider'
import { themeSelectorMessages as messages } from './messages'

const choices: { preference: ThemePreference; icon: LucideIcon; label: MessageDescriptor }[] = [
  { preference: 'light', icon: Sun, label: messages.light },
  { preference: 'dark', icon: Moon, label: messages.dark },
  { preference: 'aura', icon: Sparkles, label: messages.aura },
  { preference: 'system', icon: Monitor, label: messages.system },
]

interface Props {
  className?: string
  hideTitle?: boolean
  horizontal?: boolean
}

export function ThemeSelector({ className, hideTitle = false, horizontal = false }: Props) {
  const { formatMessage } = useIntl()
  const { userThemePreference, setUserThemePreference } = useTheme()
  const title = formatMessage(messages.theme)
  return (
    <div className={className}>
      {!hideTitle && <h3 className="mb-2 text-sm">{title}</h3>}
      <fieldset
        aria-label={title}
        className={horizontal ? 'flex flex-wrap gap-2' : 'grid grid-cols-4 gap-2'}
      >
        {choices.map(({ preference, icon: Icon, label }) => {
          const isChosen = preference === userThemePreference
          return (
            <Button
              key={preference}
              variant={isChosen ? 'default' : 'outline'}
              size="sm"
              aria-pressed={isChosen}
              data-testid={`${preference}-mode-button`}
              onClick={() => setUserThemePreference(preference)}
              className={cn(!horizontal && 'w-full')}
            >
              <Icon />
              {formatMessage(label)}
            </Button>
          )
        })}
      </fieldset>
    </div>
  )
}
