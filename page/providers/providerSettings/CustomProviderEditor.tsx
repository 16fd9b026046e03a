import { useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import type { CustomProviderDetail } from '../../../protocol/records/customProviders'
import {
  type CustomProviderPayload,
  deleteCustomProvider,
  readCustomProvider,
  updateCustomProvider,
} from '../../core/providers/customProviders'
import { CustomProviderDialog } from '../customProviders/CustomProviderDialog'
import { providerGridMessages as messages } from './messages'
import { useActiveProviderCheck } from './useActiveProviderCheck'
import { useFailureToast } from './useFailureToast'

const toInitialData = (config: CustomProviderDetail): CustomProviderPayload => ({
  engine: config.engine,
  display_name: config.displayName,
  api_url: config.apiUrl,
  base_path: config.basePath,
  api_key: '',
  models: config.models,
  supports_streaming: config.supportsStreaming,
  requires_auth: config.requiresAuth,
  headers: config.headers,
  catalog_provider_id: config.catalogProviderId,
  toolshim: config.toolshim,
  respect_system_proxy: config.respectSystemProxy,
  preserves_thinking: config.preservesThinking,
})

interface Edited {
  initialData: CustomProviderPayload
  isEditable: boolean
  isActiveProvider: boolean
}

interface Props {
  providerId: string
  onClose: () => void
  /** Called after the provider was changed. */
  onConfigured: () => void
}

/** Loads a user-defined provider, then opens the dialog to edit it. */
export function CustomProviderEditor({ providerId, onClose, onConfigured }: Props) {
  const { formatMessage } = useIntl()
  const [edited, setEdited] = useState<Edited>()
  const checkActive = useActiveProviderCheck()
  const showFailure = useFailureToast()

  const read = useEffectEvent(async (signal: AbortSignal) => {
    try {
      const { provider, editable } = await readCustomProvider(providerId)
      const isActiveProvider = await checkActive(providerId)
      if (signal.aborted) return
      setEdited({ initialData: toInitialData(provider), isEditable: editable, isActiveProvider })
    } catch (error) {
      if (signal.aborted) return
      showFailure(error)
      onClose()
    }
  })
  useEffect(() => {
    const reading = new AbortController()
    void read(reading.signal)
    return () => reading.abort()
  }, [])

  if (!edited) return null
  return (
    <CustomProviderDialog
      {...edited}
      title={formatMessage(edited.isEditable ? messages.editProvider : messages.configureProvider)}
      onCancel={onClose}
      onSubmit={async (payload) => {
        await updateCustomProvider(providerId, payload)
        onConfigured()
      }}
      onDelete={async () => {
        await deleteCustomProvider(providerId)
        onClose()
      }}
    />
  )
}
