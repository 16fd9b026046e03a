import { Check, Rocket, X } from 'lucide-react'
import { useIntl } from 'react-intl'
import { useNavigate } from 'react-router'
import { Button } from '../../../ui/Button'
import { onboardingCardMessages as messages } from '../messages'
import { useSetupChecklist } from './useSetupChecklist'

interface Props {
  /** Called when the user clicks the step for starting a chat. */
  onStart: () => void
}

/** Setup checklist, shown until it is complete or dismissed. */
export function OnboardingCard({ onStart }: Props) {
  const { formatMessage } = useIntl()
  const navigate = useNavigate()
  const { isShown, hasModel, hasAccount, isWatching, dismiss } = useSetupChecklist()
  if (!isShown) return null

  const openAccount = () => navigate('/account')
  const steps = [
    {
      key: 'connect-model',
      label: messages.stepConnectModel,
      isDone: hasModel,
      onClick: () => navigate('/settings?section=models'),
    },
    { key: 'account', label: messages.stepAccount, isDone: hasAccount, onClick: openAccount },
    { key: 'start-using', label: messages.stepStartUsing, isDone: false, onClick: onStart },
    { key: 'watch', label: messages.stepWatch, isDone: isWatching, onClick: openAccount },
  ]
  return (
    <section
      aria-label={formatMessage(messages.title)}
      data-testid="onboarding-checklist-card"
      className="rounded-2xl border border-border-primary p-4 pt-3"
    >
      <div className="mb-2 flex items-center gap-2 text-sm">
        <Rocket className="size-4 text-text-secondary" />
        <h2 className="flex-1 font-medium">{formatMessage(messages.title)}</h2>
        <Button
          variant="ghost"
          size="xs"
          shape="round"
          data-testid="onboarding-dismiss"
          aria-label={formatMessage(messages.dismiss)}
          onClick={dismiss}
        >
          <X />
        </Button>
      </div>
      <ol className="grid grid-cols-2 gap-2">
        {steps.map(({ key, label, isDone, onClick }, index) => (
          <li key={key} className="min-w-0">
            <Button
              variant="outline"
              size="sm"
              data-testid={`onboarding-step-${key}`}
              className="w-full justify-start rounded-full px-3"
              onClick={onClick}
            >
              {isDone ? (
                <Check className="text-text-success" />
              ) : (
                <span className="w-4 text-center text-text-secondary">{index + 1}</span>
              )}
              <span className="truncate">{formatMessage(label)}</span>
            </Button>
          </li>
        ))}
      </ol>
    </section>
  )
}
