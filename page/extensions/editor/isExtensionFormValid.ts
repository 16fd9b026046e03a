import type { ExtensionFormState } from '../../core/extensions/extensionForm'
import { isFilled } from '../../core/isFilled'
import type { KeyValueRow } from '../../ui/keyValues/keyValueRows'
import { type ExtensionDraft, readTimeout, toForm } from './extensionDraft'

const isCompleteRow = ({ key, value }: KeyValueRow) => (key === '') === (value === '')

export const isTimeoutValid = (timeout: ExtensionFormState['timeout']) => {
  const seconds = readTimeout(timeout)
  return seconds > 0 && Number.isFinite(seconds)
}

export function isExtensionFormValid(draft: ExtensionDraft): boolean {
  const { name, type, cmd, endpoint, envVars, headers } = toForm(draft)
  const isRemote = type === 'streamable_http'
  return (
    isFilled(name) &&
    isFilled(isRemote ? endpoint : cmd) &&
    isTimeoutValid(draft.timeout) &&
    envVars.every(isCompleteRow) &&
    // Only remote extensions have headers; other types hide them and don't save them.
    (!isRemote || headers.every(isCompleteRow))
  )
}
