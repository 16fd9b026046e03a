import { isRecord } from '../../../core/isRecord'

// Settings that an organisation fixes through environment variables.

/** Undefined when the user may decide. */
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
