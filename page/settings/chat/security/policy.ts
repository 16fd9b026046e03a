import { isRecord } from '../../../core/isRecord'

// What an organisation decides for its people, in the environment of the application.

/** Undefined where the user decides. */
export const readOverride = (text: string | undefined): boolean | undefined =>
  text === 'true' || text === 'false' ? text === 'true' : undefined

/** The classifier models that the organisation provides. */
export function readModelMapping(text = '') {
  const models = Object.entries(parseMapping(text))
  const namesOf = (type: string) =>
    models.flatMap(([name, model]) => (isRecord(model) && model.model_type === type ? [name] : []))
  return { promptModels: namesOf('prompt'), hasCommandModel: namesOf('command').length > 0 }
}

function parseMapping(text: string) {
  try {
    const mapping: unknown = JSON.parse(text)
    return isRecord(mapping) ? mapping : {}
  } catch {
    return {}
  }
}
