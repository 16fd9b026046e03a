import type { MessageDescriptor } from 'react-intl'
import type { CustomProviderPayload } from '../../core/providers/customProviders'
import { findRepeated } from '../../ui/keyValues/keyValueRows'
import { customProviderFormMessages as messages } from './messages'
import { needsKey, type ProviderDraft, splitModels } from './providerDraft'

export type DraftFaults = Partial<
  Record<'displayName' | 'apiUrl' | 'apiKey' | 'models' | 'headers', MessageDescriptor>
>

/** Finds missing fields and repeated headers. If only the key can be changed, checks only that. */
export function findDraftFaults(
  draft: ProviderDraft,
  { stored, isEditable }: { stored?: CustomProviderPayload; isEditable: boolean },
): DraftFaults {
  const hasKey = stored !== undefined && needsKey(stored)
  const faults: DraftFaults = {}
  if (draft.requiresAuth && !draft.apiKey.trim() && !hasKey) faults.apiKey = messages.apiKeyRequired
  if (!isEditable) return faults
  if (!draft.displayName.trim()) faults.displayName = messages.displayNameRequired
  if (!draft.apiUrl.trim()) faults.apiUrl = messages.apiUrlRequired
  if (splitModels(draft.models).length === 0) faults.models = messages.modelsRequired
  if (findRepeated(draft.headers).length > 0) faults.headers = messages.headerDuplicate
  return faults
}
