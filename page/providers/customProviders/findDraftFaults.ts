import type { MessageDescriptor } from 'react-intl'
import type { CustomProviderPayload } from '../../core/providers/customProviders'
import { findRepeated, findTypedFault } from '../../ui/keyValues/keyValueRows'
import { customProviderFormMessages as messages } from './messages'
import { needsKey, type ProviderDraft, splitModels } from './providerDraft'

export interface DraftFaults
  extends Partial<Record<'displayName' | 'apiUrl' | 'apiKey' | 'models', MessageDescriptor>> {
  /** The list of headers itself says what is wrong. */
  headers?: true
}

/** An address such as "localhost:1234" can be parsed, too: as one with the protocol "localhost:". */
const isWebUrl = (text: string) => /^https?:\/\//i.test(text) && URL.canParse(text)

/**
 * Finds missing or wrong fields, and headers that can't be saved. If only the key can be changed,
 * checks only that.
 */
export function findDraftFaults(
  draft: ProviderDraft,
  { stored, isEditable }: { stored?: CustomProviderPayload; isEditable: boolean },
): DraftFaults {
  const hasKey = stored !== undefined && needsKey(stored)
  const faults: DraftFaults = {}
  if (draft.requiresAuth && !draft.apiKey.trim() && !hasKey) faults.apiKey = messages.apiKeyRequired
  if (!isEditable) return faults
  if (!draft.displayName.trim()) faults.displayName = messages.displayNameRequired
  const apiUrl = draft.apiUrl.trim()
  if (!apiUrl) faults.apiUrl = messages.apiUrlRequired
  else if (!isWebUrl(apiUrl)) faults.apiUrl = messages.apiUrlInvalid
  if (splitModels(draft.models).length === 0) faults.models = messages.modelsRequired
  const { headers, newHeader } = draft
  if (findRepeated(headers).length > 0 || findTypedFault(headers, newHeader)) faults.headers = true
  return faults
}
