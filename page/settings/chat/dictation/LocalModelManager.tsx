/*
 * Lists the local models and keeps the stored choice in step with them. One load function fetches
 * the models and refreshes the configuration; it runs on mounting, after a deletion and when a
 * card reports a change. Recommended models are shown by default and the others on request.
 * Deleting takes two steps: a card sets the model to ask about, and the dialog's confirmation then
 * removes it.
 */
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import type { LocalWhisperModel } from '../../../../protocol/records/dictation'
import { useConfig } from '../../../core/config/ConfigProvider'
import { deleteDictationModel, listDictationModels } from '../../../core/dictation'
import { getErrorMessage } from '../../../core/errors'
import { useLoaded } from '../../../core/hooks/useLoaded'
import { Button } from '../../../ui/Button'
import { ConfirmationModal } from '../../../ui/ConfirmationModal'
import { ErrorText } from '../../../ui/ErrorText'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { useChoice } from '../../useChoice'
import { LocalModelCard } from './LocalModelCard'
import { localModelManagerMessages as messages } from './messages'
import { capitalize } from './modelLabels'

const modelKey = 'LOCAL_WHISPER_MODEL'

/**
 * Downloads, chooses and deletes the speech recognition models that run on the backend's machine.
 */
export function LocalModelManager() {
  const { formatMessage } = useIntl()
  const { config, refreshConfig, upsert } = useConfig()
  const {
    value: models,
    error,
    load,
  } = useLoaded(async () => {
    // The backend may select a downloaded model by itself, so reload the configuration too.
    const [models] = await Promise.all([listDictationModels(), refreshConfig()])
    // Returned only after the configuration has been refreshed too, so a new list doesn't arrive
    // ahead of the choice that belongs to it. If either request fails, the whole load fails.
    return models
  })
  const [wantsAll, setWantsAll] = useState(false)
  // The model whose deletion awaits confirmation; undefined keeps the dialog closed.
  const [asked, setAsked] = useState<LocalWhisperModel>()
  // A missing value becomes an empty string, so no card is active. Other values are turned into
  // text to be comparable with the ids.
  const [active, choose] = useChoice(
    formatMessage(messages.active),
    String(config[modelKey] ?? ''),
    (id) => upsert(modelKey, id),
  )

  useEffect(() => void load(), [load])

  async function remove({ id }: LocalWhisperModel) {
    // Closes the dialog at once, without waiting for the backend.
    setAsked(undefined)
    try {
      await deleteDictationModel(id)
      // Runs only after the deletion has succeeded, so a failure keeps the choice. Clearing it
      // prevents the configuration from naming a model that is gone.
      if (id === active) await upsert(modelKey, '')
    } catch (error) {
      console.error('Failed to delete model:', error)
      showErrorToast({ title: capitalize(id), msg: getErrorMessage(error) })
    }
    // Reloads after a failure as well, since the list may no longer match what the backend has.
    await load()
  }

  // Shows nothing during the first load. The hooks all stand above this return, as React needs
  // them to run in the same order on every render.
  if (!models) return error === undefined ? null : <ErrorText>{error}</ErrorText>
  const others = models.filter(({ recommended }) => !recommended)
  // True while a model that isn't recommended is downloaded or being downloaded. The state is then
  // set during rendering, which React allows for a component's own state and answers with an
  // immediate new render; the test of wantsAll stops this from repeating endlessly.
  const usesOthers = others.some(
    ({ downloaded, downloadInProgress }) => downloaded || downloadInProgress,
  )
  // Once a model that isn't recommended was in use, keep all models visible: when its download
  // fails, its card has to show the error.
  if (usesOthers && !wantsAll) setWantsAll(true)
  const shown = wantsAll ? models : models.filter(({ recommended }) => recommended)
  // The button for showing more is hidden while one of the others is in use, because hiding that
  // model again would be undone at once. With one recommended model and one other, it offers "1
  // more".
  return (
    <div className="flex flex-col gap-3">
      <p className="text-text-quiet text-xs">{formatMessage(messages.gpuAcceleration)}</p>
      <ul className="flex flex-col gap-2">
        {shown.map((model) => (
          <LocalModelCard
            key={model.id}
            model={model}
            isActive={model.id === active}
            onChoose={() => choose(model.id)}
            onDelete={() => setAsked(model)}
            onChange={load}
          />
        ))}
      </ul>
      {models.length === 0 && (
        <p className="text-sm text-text-quiet">{formatMessage(messages.noModels)}</p>
      )}
      {others.length > 0 && !usesOthers && (
        <Button
          variant="ghost"
          size="sm"
          className="self-start"
          onClick={() => setWantsAll(!wantsAll)}
        >
          {wantsAll
            ? formatMessage(messages.showRecommendedOnly)
            : formatMessage(messages.showAllModels, { count: others.length })}
        </Button>
      )}
      {asked && (
        <ConfirmationModal
          isOpen
          title={capitalize(asked.id)}
          message={formatMessage(messages.deleteConfirm)}
          confirmVariant="destructive"
          onConfirm={() => remove(asked)}
          onCancel={() => setAsked(undefined)}
        />
      )}
    </div>
  )
}
