/*
 * Offers two large buttons, one for the catalogue of templates and one for the empty fields, and
 * reports the pick through onChoose. It keeps no state: the two values it reports are also steps
 * of CustomProviderForm, which passes its own step setter as the callback.
 */
import { LayoutTemplate, type LucideIcon, SlidersHorizontal } from 'lucide-react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { customProviderFormMessages as messages } from './messages'

/** Asks whether to start from a template or enter everything by hand. */
export function SetupChoice({ onChoose }: { onChoose: (mode: 'catalog' | 'form') => void }) {
  const { formatMessage } = useIntl()
  return (
    <div className="flex flex-col gap-3">
      <p className="text-sm text-text-quiet">{formatMessage(messages.chooseSetup)}</p>
      <ChoiceButton
        icon={LayoutTemplate}
        title={messages.startFromTemplate}
        description={messages.startFromTemplateDesc}
        onClick={() => onChoose('catalog')}
      />
      <ChoiceButton
        icon={SlidersHorizontal}
        title={messages.configureManually}
        description={messages.configureManuallyDesc}
        onClick={() => onChoose('form')}
      />
    </div>
  )
}

interface ChoiceProps {
  icon: LucideIcon
  /**
   * Title and description are message descriptors, not finished text; ChoiceButton translates them
   * itself.
   */
  title: MessageDescriptor
  description: MessageDescriptor
  onClick: () => void
}

/**
 * The icon is renamed with a capital because JSX reads a lower-case tag as an HTML element, not as
 * a component held in a variable.
 */
function ChoiceButton({ icon: Icon, title, description, onClick }: ChoiceProps) {
  const { formatMessage } = useIntl()
  // The explicit type matters if this ever sits inside a form, where a plain button submits on
  // click.
  return (
    <button
      type="button"
      onClick={onClick}
      className="flex cursor-pointer items-center gap-4 rounded-lg border border-border-primary p-4 text-left transition-colors hover:border-border-tertiary hover:bg-background-secondary"
    >
      <Icon className="size-5 shrink-0 text-text-quiet" />
      <span className="flex flex-col gap-0.5">
        <span className="font-medium text-sm">{formatMessage(title)}</span>
        <span className="text-sm text-text-quiet">{formatMessage(description)}</span>
      </span>
    </button>
  )
}
