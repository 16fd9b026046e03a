/*
 * Puts a greeting above the provider selector and folds it away at the first choice, while a
 * growing spacer below pushes the selector up.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import { onboardingGuardMessages as messages } from './messages'
import { Glyph, OnboardingScreen } from './OnboardingScreen'
import { ProviderSelector } from './ProviderSelector'

/**
 * Greets new users and lets them choose a provider. The greeting disappears once they have begun.
 */
export function WelcomeScreen({ onConfigured }: { onConfigured: (id: string) => Promise<void> }) {
  const { formatMessage } = useIntl()
  // Only ever turns true. The greeting stays mounted so that it can shrink: its grid row goes from
  // `1fr` to `0fr`, which animates without a known height as long as the child has `min-h-0` and
  // hides its overflow. `inert` keeps the folded text away from focus and screen readers.
  const [hasChosen, setHasChosen] = useState(false)
  return (
    <OnboardingScreen>
      <div
        inert={hasChosen}
        className={cn(
          'grid transition-[grid-template-rows,opacity] duration-300',
          hasChosen ? 'grid-rows-[0fr] opacity-0' : 'grid-rows-[1fr]',
        )}
      >
        <div className="min-h-0 overflow-hidden">
          <Glyph />
          <h1 className="mt-6 font-medium text-3xl">{formatMessage(messages.welcomeTitle)}</h1>
          <p className="mt-2 text-pretty pb-8 text-text-quiet">
            {formatMessage(messages.welcomeDescription)}
          </p>
        </div>
      </div>
      <ProviderSelector onConfigured={onConfigured} onFirstSelection={() => setHasChosen(true)} />
      {/* Grows, which moves the selector to the top. */}
      <div className={cn('transition-[flex-grow] duration-300', hasChosen ? 'grow' : 'grow-0')} />
    </OnboardingScreen>
  )
}
