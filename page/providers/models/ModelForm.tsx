import { type FormEvent, type ReactNode, useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import * as buildSettings from '../../../bridge/buildSettings'
import { useIsShown } from '../../core/hooks/useIsShown'
import type { ModelSelection, ThinkingEffort } from '../../core/providers/modelSelection'
import { readThinkingEffort, saveThinkingEffort } from '../../core/providers/models'
import { Button } from '../../ui/Button'
import { DialogFooter } from '../../ui/Dialog'
import { useModelAndProvider } from '../currentModel/ModelAndProviderProvider'
import type { ModelAndProvider } from '../currentModel/modelOfNewChats'
import { switchModelModalMessages as messages } from './messages'
import { rememberModel } from './recentModels'
import { ThinkingEffortSelect } from './ThinkingEffortSelect'
import { useModelReasoning } from './useModelReasoning'

const quickStartGuide = `${buildSettings.productSite}/qem/docs/quickstart/`

export interface ModelFormProps {
  /** Null changes the model of new chats. */
  sessionId: string | null
  /** The model and provider before the change. */
  current: ModelAndProvider
  onClose: () => void
  onModelSelected?: (model: string, provider: string) => void
}

interface Props extends ModelFormProps {
  /** Undefined while the form is incomplete. */
  selection?: ModelSelection
  /** True if the user types the model's name instead of choosing it from a list. */
  isTyped?: boolean
  /** Renders the fields. Errors show once the user has tried to submit. */
  children: (showErrors: boolean) => ReactNode
}

/** A form that switches to the selected model and thinking effort. */
export function ModelForm({
  sessionId,
  current,
  onClose,
  onModelSelected,
  selection,
  isTyped = false,
  children,
}: Props) {
  const { formatMessage } = useIntl()
  const { changeModel } = useModelAndProvider()
  const [wasSubmitted, setWasSubmitted] = useState(false)
  const [isChanging, setIsChanging] = useState(false)
  const isShown = useIsShown()
  const [chosenEffort, setChosenEffort] = useState<ThinkingEffort | null>(null)
  const effort = chosenEffort ?? selection?.request_params?.thinking_effort ?? 'off'
  const reasoning = useModelReasoning({
    provider: selection?.provider ?? '',
    model: selection?.name ?? '',
    listed: selection?.reasoning,
    isTyped,
  })

  useEffect(() => {
    readThinkingEffort().then(
      (stored) => setChosenEffort((chosen) => chosen ?? stored),
      (error) => console.warn('Could not read thinking effort, using default:', error),
    )
  }, [])

  function addEffort(model: ModelSelection): ModelSelection {
    if (!reasoning) return { ...model, reasoning: reasoning ?? model.reasoning }
    saveThinkingEffort(effort).catch((error) =>
      console.warn('Could not save thinking effort:', error),
    )
    const request_params = { ...model.request_params, thinking_effort: effort }
    return { ...model, reasoning, request_params }
  }

  async function submit(event: FormEvent) {
    event.preventDefault()
    // The dialog may be nested in another form, which must not be submitted too.
    event.stopPropagation()
    setWasSubmitted(true)
    if (!selection || isChanging) return
    setIsChanging(true)
    if (await changeModel(sessionId, addEffort(selection))) {
      if (current.provider && current.model) await rememberModel(current.provider, current.model)
      onModelSelected?.(selection.name, selection.provider)
    }
    // If the user has already closed this dialog, `onClose` could close another one.
    if (isShown.current) onClose()
  }

  return (
    <form onSubmit={submit} className="flex flex-col gap-4">
      {children(wasSubmitted)}
      {reasoning && <ThinkingEffortSelect value={effort} onChange={setChosenEffort} />}
      <DialogFooter className="pt-2 sm:items-center">
        <a
          href={quickStartGuide}
          target="_blank"
          rel="noopener noreferrer"
          className="mr-auto text-sm text-text-quiet underline-offset-4 hover:underline"
        >
          {formatMessage(messages.quickStartGuide)}
        </a>
        <Button variant="outline" onClick={onClose}>
          {formatMessage(messages.cancel)}
        </Button>
        <Button type="submit" disabled={isChanging || (wasSubmitted && !selection)}>
          {formatMessage(messages.selectModelButton)}
        </Button>
      </DialogFooter>
    </form>
  )
}
