/*
 * Loads the credentials when the card appears and renders a row for each. Signing in and deleting
 * both finish by loading the list again, so the rows reflect what the backend holds and not a
 * local guess. Deleting takes two steps: a row stores its credential as the one asked about, which
 * opens the dialog, and confirming there sends the request. A failed load also leaves a text in
 * the card, while failed actions show only a toast.
 */
import { KeyRound, LoaderCircle } from 'lucide-react'
import { useCallback, useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import type { ProviderCredential } from '../../../protocol/records/providers'
import { createReload } from '../../core/config/reload'
import { getErrorMessage } from '../../core/errors'
import {
  authenticateProvider,
  deleteProviderSecret,
  listProviderSecrets,
} from '../../core/providers/providerConfig'
import { useModelAndProvider } from '../../providers/currentModel/ModelAndProviderProvider'
import { ConfirmationModal } from '../../ui/ConfirmationModal'
import { ErrorText } from '../../ui/ErrorText'
import { withLabel } from '../../ui/joinTexts'
import { TitledCard } from '../../ui/TitledCard'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { CredentialRow } from './CredentialRow'
import { authSettingsMessages as messages } from './messages'

/**
 * The second fallback covers an error whose message comes back empty, so the toasts don't end
 * after the colon.
 */
const reasonOf = (error: unknown) => getErrorMessage(error, 'Unknown error') || 'Unknown error'

/** Lists the provider keys and sign-ins that the backend keeps. */
export function AuthSettings() {
  const intl = useIntl()
  const { formatMessage } = intl
  const { currentProvider } = useModelAndProvider()
  /** Undefined until they are loaded. */
  const [credentials, setCredentials] = useState<readonly ProviderCredential[]>()
  /** Why they couldn't be loaded. */
  const [failure, setFailure] = useState<string>()
  // The credential that the open dialog asks about; undefined means that no dialog is shown.
  const [asked, setAsked] = useState<ProviderCredential>()
  const [isDeleting, setIsDeleting] = useState(false)

  // Held in state so that the same function is used for every render; otherwise load would change
  // each time and the effect below would run again and again.
  const [reload] = useState(() => createReload(listProviderSecrets, setCredentials))
  // Catches its own errors, so a failed refresh after a successful sign-in or deletion isn't
  // reported as a failure of that action.
  const load = useCallback(async () => {
    try {
      await reload()
      // Cleared only once the list has loaded, so an earlier error stays visible during a new
      // attempt.
      setFailure(undefined)
    } catch (error) {
      console.error('Failed to load provider credentials:', error)
      showErrorToast({ msg: formatMessage(messages.failedToLoad) })
      setFailure(withLabel(intl, formatMessage(messages.failedToLoad), reasonOf(error)))
    }
  }, [reload, intl, formatMessage])
  // "void" discards the promise, because an effect may return only a cleanup function or nothing.
  useEffect(() => void load(), [load])

  async function signIn(providerId: string) {
    try {
      // Waits until the sign-in has ended; only then is it worth reading the list again.
      await authenticateProvider(providerId)
      showSuccessToast({ msg: formatMessage(messages.signedIn) })
      await load()
    } catch (error) {
      showErrorToast({ msg: formatMessage(messages.failedToConfigure, { error: reasonOf(error) }) })
    }
  }

  async function remove({ id }: ProviderCredential) {
    setIsDeleting(true)
    try {
      await deleteProviderSecret(id)
      showSuccessToast({ msg: formatMessage(messages.deleted) })
      // Reached only after the deletion succeeded, so on failure the dialog stays open for another
      // try. It closes before the reload, without waiting for the new list.
      setAsked(undefined)
      await load()
    } catch (error) {
      showErrorToast({ msg: formatMessage(messages.failedToDelete, { error: reasonOf(error) }) })
    }
    // Runs after success and failure alike, since the catch block doesn't rethrow. Without it the
    // confirm button would stay blocked for the next deletion.
    setIsDeleting(false)
  }

  // The loading line needs both the list and the failure to be missing. The "empty" text also
  // requires that there is no failure, so an unreadable list isn't presented as an empty one.
  return (
    <TitledCard
      id="auth"
      title={
        <span className="flex items-center gap-2">
          <KeyRound className="size-4" />
          {formatMessage(messages.title)}
        </span>
      }
      description={formatMessage(messages.description)}
    >
      {!credentials && !failure && (
        <p role="status" className="flex items-center gap-2 text-sm text-text-quiet">
          <LoaderCircle className="size-4 animate-spin" />
          {formatMessage(messages.loading)}
        </p>
      )}
      {failure && <ErrorText>{failure}</ErrorText>}
      {credentials?.length === 0 && !failure && (
        <p className="text-sm text-text-quiet">{formatMessage(messages.empty)}</p>
      )}
      <ul className="flex flex-col divide-y divide-border-primary">
        {credentials?.map((credential) => (
          <CredentialRow
            key={credential.id}
            credential={credential}
            onSignIn={signIn}
            onDelete={() => setAsked(credential)}
          />
        ))}
      </ul>
      {asked && (
        <ConfirmationModal
          isOpen
          title={formatMessage(messages.deleteTitle)}
          message={formatMessage(messages.deleteMessage, {
            name: asked.name,
            provider: asked.providerDisplayName,
          })}
          detail={
            asked.provider === currentProvider && formatMessage(messages.activeProviderWarning)
          }
          confirmLabel={formatMessage(messages.delete)}
          cancelLabel={formatMessage(messages.cancel)}
          confirmVariant="destructive"
          isSubmitting={isDeleting}
          onConfirm={() => remove(asked)}
          onCancel={() => setAsked(undefined)}
        />
      )}
    </TitledCard>
  )
}
