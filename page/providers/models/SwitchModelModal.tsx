import { Bot } from 'lucide-react'
import { useIntl } from 'react-intl'
import { getPredefinedModels } from '../../core/providers/predefinedModels'
import type { SetView } from '../../shell/navigation/viewNavigator'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../ui/Dialog'
import { useModelAndProvider } from '../currentModel/ModelAndProviderProvider'
import type { ModelFormProps } from './ModelForm'
import { switchModelModalMessages as messages } from './messages'
import { PredefinedModelForm } from './PredefinedModelForm'
import { ProviderModelForm } from './ProviderModelForm'

interface Props extends Omit<ModelFormProps, 'current'> {
  setView: SetView
  initialProvider?: string
  titleOverride?: string
  /** The session's current model and provider; by default those of new chats. */
  sessionModel?: string
  sessionProvider?: string
}

/** The dialog that changes the model of a session or of new chats. It is open while mounted. */
export function SwitchModelModal({
  setView,
  initialProvider,
  titleOverride,
  sessionModel,
  sessionProvider,
  ...rest
}: Props) {
  const { formatMessage } = useIntl()
  const { currentModel, currentProvider } = useModelAndProvider()
  const predefined = getPredefinedModels()
  const form = {
    ...rest,
    current: {
      model: sessionModel ?? currentModel ?? undefined,
      provider: sessionProvider ?? currentProvider ?? undefined,
    },
  }
  return (
    <Dialog open onOpenChange={(open) => !open && rest.onClose()}>
      <DialogContent>
        <DialogHeader>
          <DialogTitle className="flex items-center gap-2">
            <Bot className="size-5" />
            {titleOverride ?? formatMessage(messages.title)}
          </DialogTitle>
          <DialogDescription>{formatMessage(messages.description)}</DialogDescription>
        </DialogHeader>
        {predefined.length > 0 ? (
          <PredefinedModelForm models={predefined} {...form} />
        ) : (
          <ProviderModelForm initialProvider={initialProvider} setView={setView} {...form} />
        )}
      </DialogContent>
    </Dialog>
  )
}
