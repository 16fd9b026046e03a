import { Bot, LoaderCircle } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import type { RecentModel } from '../../../bridge/settings'
import type { MessageMetadata } from '../../core/chat/chatMessage'
import type { ModelSelection } from '../../core/providers/modelSelection'
import { getModelReasoning, readThinkingEffort } from '../../core/providers/models'
import { getPredefinedModelAlias } from '../../core/providers/predefinedModels'
import type { SetView } from '../../shell/navigation/viewNavigator'
import { Button } from '../../ui/Button'
import { DropdownMenu, DropdownMenuTrigger } from '../../ui/DropdownMenu'
import { loadLater } from '../../ui/loadLater'
import { useModelAndProvider } from '../currentModel/ModelAndProviderProvider'
import { ModelMenu } from './ModelMenu'
import { modelsBottomBarMessages as messages } from './messages'
import { rememberModel, useRecentModels } from './recentModels'
import { useProviderMetadata } from './useProviderMetadata'

const SwitchModelModal = loadLater(
  async () => (await import('./SwitchModelModal')).SwitchModelModal,
)

interface Props {
  /** Null on the home screen, where the control shows and changes the model of new chats. */
  sessionId: string | null
  setView: SetView
  sessionModel?: string
  sessionProvider?: string
  /** Provider and model as reported with the last answer. */
  latestInference?: MessageMetadata['inference']
  onModelChanged?: (changed: RecentModel) => void
  sessionLoaded?: boolean
}

/** The composer's model menu: shows the chat's model and changes it. */
export function ModelsBottomBar(props: Props) {
  const { sessionId, setView, onModelChanged } = props
  const { formatMessage } = useIntl()
  const { currentModel, currentProvider, changeModel, refreshCurrentModelAndProvider } =
    useModelAndProvider()
  const model = props.sessionModel ?? currentModel ?? ''
  const provider = props.sessionProvider ?? currentProvider ?? ''
  const metadata = useProviderMetadata(provider)
  const recentModels = useRecentModels({ provider, model })
  const [isDialogOpen, setIsDialogOpen] = useState(false)
  const isForNewChats = sessionId === null

  // Another window may have changed the model of new chats.
  useEffect(() => {
    if (isForNewChats) void refreshCurrentModelAndProvider()
  }, [isForNewChats, refreshCurrentModelAndProvider])

  const isLoading = !isForNewChats && !props.sessionLoaded
  const loadingText = formatMessage(messages.loadingModel)
  const modelName = model ? getPredefinedModelAlias(model) : formatMessage(messages.selectModel)
  const providerName = metadata?.display_name || provider

  async function switchTo(recent: RecentModel) {
    const selection = await addStoredEffort({ name: recent.model, provider: recent.provider })
    if (!(await changeModel(sessionId, selection))) return
    if (provider && model) await rememberModel(provider, model)
    onModelChanged?.(recent)
  }

  return (
    <div className="min-w-0">
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="ghost" size="sm" shape="tight" className="max-w-full text-text-quiet">
            {isLoading ? (
              <span data-testid="model-loading-state" className="flex items-center gap-1.5">
                <LoaderCircle className="size-4 animate-spin" />
                {loadingText}
              </span>
            ) : (
              <>
                <Bot />
                <span className="max-w-52 truncate">
                  {model || metadata?.default_model || modelName}
                </span>
              </>
            )}
          </Button>
        </DropdownMenuTrigger>
        <ModelMenu
          currentModel={
            isLoading ? loadingText : [modelName, providerName].filter(Boolean).join(' — ')
          }
          resolvedModel={
            isLoading ? undefined : findResolvedModel(props.latestInference, provider, model)
          }
          recentModels={recentModels}
          onChoose={switchTo}
          onChangeModel={() => setIsDialogOpen(true)}
        />
      </DropdownMenu>
      {isDialogOpen && (
        <SwitchModelModal
          sessionId={sessionId}
          setView={setView}
          sessionModel={model || undefined}
          sessionProvider={provider || undefined}
          onClose={() => setIsDialogOpen(false)}
          onModelSelected={(model, provider) => onModelChanged?.({ model, provider })}
        />
      )}
    </div>
  )
}

/** Adds the thinking effort that the user chose last, if the model supports reasoning. */
async function addStoredEffort(selection: ModelSelection): Promise<ModelSelection> {
  const [reasoning, effort] = await Promise.all([
    getModelReasoning(selection.provider, selection.name),
    readThinkingEffort().catch(() => null),
  ])
  return reasoning
    ? { ...selection, request_params: { thinking_effort: effort ?? 'off' } }
    : selection
}

/** The model that really answered, if it differs from the requested one. */
function findResolvedModel(
  inference: MessageMetadata['inference'],
  provider: string,
  model: string,
): string | undefined {
  if (inference?.provider !== provider || inference.requestedModel !== model) return undefined
  return inference.resolvedModel === model ? undefined : inference.resolvedModel
}
