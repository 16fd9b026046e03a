import { useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { cn } from '../../ui/cn'
import { Dialog, DialogContent } from '../../ui/Dialog'
import { useUnsavedQuestion } from '../../ui/useUnsavedQuestion'
import { selectKey } from '../setup/selectKey'
import { ProviderSetup } from './ProviderSetup'
import { RemovalQuestion } from './RemovalQuestion'
import { SetupError } from './SetupError'
import { SetupHeader } from './SetupHeader'
import { useActiveProviderCheck } from './useActiveProviderCheck'

interface Props {
  provider: ProviderRecord
  onClose: () => void
  /** Called once the provider is configured. */
  onConfigured?: (provider: ProviderRecord) => void
}

const noRemoval = { showDeleteConfirmation: false, isActiveProvider: false }

/**
 * The dialog that configures a provider. The form stays mounted behind errors and questions, so
 * that typed text isn't lost.
 */
export function ProviderConfigurationModal({ provider, onClose, onConfigured = onClose }: Props) {
  const [error, setError] = useState<string>()
  const [{ showDeleteConfirmation, isActiveProvider }, setRemoval] = useState(noRemoval)
  const checkActive = useActiveProviderCheck()
  const hasError = error !== undefined
  const form = useRef<HTMLDivElement>(null)
  const lastEdited = useRef<HTMLInputElement>(undefined)
  const { leave, question } = useUnsavedQuestion(() => lastEdited.current !== undefined, onClose)

  function leaveError() {
    flushSync(() => setError(undefined))
    // The cause can be another value, such as the host, which the user then goes on correcting.
    if (lastEdited.current?.type === 'text') lastEdited.current.focus()
    else selectKey(form.current)
  }

  async function askToRemove() {
    const isActiveProvider = await checkActive(provider.name)
    setRemoval({ showDeleteConfirmation: true, isActiveProvider })
  }

  return (
    <Dialog open onOpenChange={() => (hasError ? leaveError() : leave())}>
      <DialogContent
        className="flex max-h-[90dvh] flex-col"
        // The fields are still loading, so focus the dialog instead of its first button.
        onOpenAutoFocus={(event) => {
          event.preventDefault()
          if (event.currentTarget instanceof HTMLElement) event.currentTarget.focus()
        }}
      >
        {hasError ? (
          <SetupError error={error} onBack={leaveError} />
        ) : showDeleteConfirmation ? (
          <RemovalQuestion
            provider={provider}
            isActiveProvider={isActiveProvider}
            onCancel={() => setRemoval(noRemoval)}
            onRemoved={onClose}
          />
        ) : (
          <SetupHeader provider={provider} />
        )}
        <div
          ref={form}
          className={cn('contents', (hasError || showDeleteConfirmation) && 'hidden')}
          onChange={({ target }) => {
            if (target instanceof HTMLInputElement) lastEdited.current = target
          }}
        >
          <ProviderSetup
            provider={provider}
            onClose={onClose}
            onConfigured={onConfigured}
            onError={setError}
            onRemove={askToRemove}
          />
        </div>
      </DialogContent>
      {question}
    </Dialog>
  )
}
