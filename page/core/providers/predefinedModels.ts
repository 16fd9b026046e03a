import { z } from 'zod'
import { type ModelSelection, modelSelection } from './modelSelection'

export type PredefinedModel = ModelSelection

function parse(text: string): readonly PredefinedModel[] {
  try {
    return z.array(modelSelection).parse(JSON.parse(text))
  } catch (error) {
    console.error('Failed to parse QEM_PREDEFINED_MODELS environment variable:', error)
    return []
  }
}

let parsed: { text: string; models: readonly PredefinedModel[] } = { text: '', models: [] }

/** The only models that this installation offers; empty when the user can choose any. */
export function getPredefinedModels(): readonly PredefinedModel[] {
  const text = appConfig.get('QEM_PREDEFINED_MODELS') ?? ''
  // Cached, as message lists call this for every row they render.
  if (text !== parsed.text) parsed = { text, models: text ? parse(text) : [] }
  return parsed.models
}

export const hasPredefinedModels = () => getPredefinedModels().length > 0

const findModel = (modelId: string) => getPredefinedModels().find(({ name }) => name === modelId)

export const getPredefinedModelAlias = (modelId: string): string =>
  findModel(modelId)?.alias || modelId

export const getPredefinedModelSubtext = (modelId: string): string =>
  findModel(modelId)?.subtext ?? ''
