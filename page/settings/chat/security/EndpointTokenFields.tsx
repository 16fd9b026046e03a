/*
 * Renders the two fields for a classification service: its address, a plain config value, and its
 * token, written as a secret. The address is shown from the loaded config. The token is not: its
 * field stays empty, and a mask that is read separately stands in as the placeholder. Both kinds
 * of write go through useSave under the label of their field. After a token write or removal the
 * mask is read again, and the mask also decides whether the delete button is there.
 */
import { Trash2 } from 'lucide-react'
import { type ReactNode, useCallback, useEffect, useId, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { isRecord } from '../../../core/isRecord'
import { Button } from '../../../ui/Button'
import { ConfirmationModal } from '../../../ui/ConfirmationModal'
import { FieldLabel } from '../../../ui/FieldLabel'
import { CommitInput } from '../../CommitInput'
import { useSave } from '../../useSave'
import { securityToggleMessages as messages } from './messages'

/**
 * Describes one of the two fields, so that the same component can serve different classifiers by
 * taking their keys and texts from the caller.
 */
interface Field {
  /** Configuration key of the token. */
  key: string
  description: MessageDescriptor
  /**
   * For the token, this gives way to the mask as soon as one has been read.
   */
  placeholder: string
}

interface Props {
  endpoint: Field
  token: Field
  disabled: boolean
}

/** Address and access token of a classifier. */
export function EndpointTokenFields({ endpoint, token, disabled }: Props) {
  const { formatMessage } = useIntl()
  const { config, upsert } = useConfig()
  const save = useSave()
  // May be absent or of another type, in which case the field shows an empty text.
  const stored = config[endpoint.key]
  const endpointLabel = formatMessage(messages.classificationEndpoint)
  return (
    <div className="flex flex-col gap-3 pt-3">
      <DescribedField label={endpointLabel} description={endpoint.description}>
        {(field) => (
          <CommitInput
            {...field}
            type="url"
            value={typeof stored === 'string' ? stored : ''}
            placeholder={endpoint.placeholder}
            disabled={disabled}
            onCommit={(typed) => save(endpointLabel, () => upsert(endpoint.key, typed))}
          />
        )}
      </DescribedField>
      <TokenField token={token} disabled={disabled} />
    </div>
  )
}

/**
 * The stored token can't be read back and the field is always empty, so only the button removes it.
 */
function TokenField({ token, disabled }: Pick<Props, 'token' | 'disabled'>) {
  const { formatMessage } = useIntl()
  const { upsert, remove } = useConfig()
  const save = useSave()
  // The mask is also undefined until the first read has answered, so the delete button appears
  // only after that.
  const [mask, readMask] = useSecretMask(token.key)
  const [isRemoving, setIsRemoving] = useState(false)
  const label = formatMessage(messages.apiTokenOptional)
  const removeLabel = formatMessage(messages.deleteToken)

  // Shared by storing and removing. Blank input doesn't get here: onCommit answers true for it
  // without writing, so leaving the empty field keeps the stored token.
  const change = (write: () => Promise<unknown>) =>
    save(label, async () => {
      // The order matters: the mask has to be read after the write to reflect it. If the write
      // rejects, the mask isn't read.
      await write()
      await readMask()
    })
  return (
    <DescribedField label={label} description={token.description}>
      {(field) => (
        <div className="flex items-center gap-2">
          <CommitInput
            {...field}
            type="password"
            autoComplete="new-password"
            value=""
            placeholder={mask ?? token.placeholder}
            disabled={disabled}
            onCommit={async (typed) =>
              !typed.trim() || change(() => upsert(token.key, typed, true))
            }
          />
          {mask !== undefined && (
            <Button
              variant="ghost"
              shape="round"
              aria-label={removeLabel}
              title={removeLabel}
              disabled={disabled}
              onClick={() => setIsRemoving(true)}
            >
              <Trash2 />
            </Button>
          )}
          <ConfirmationModal
            isOpen={isRemoving}
            title={removeLabel}
            message={formatMessage(token.description)}
            confirmVariant="destructive"
            onConfirm={async () => {
              // The dialog closes only if the save yields a truthy result; otherwise it stays open
              // to try again or cancel.
              if (await change(() => remove(token.key, true))) setIsRemoving(false)
            }}
            onCancel={() => setIsRemoving(false)}
          />
        </div>
      )}
    </DescribedField>
  )
}

/** A mostly masked form of a stored secret; undefined when there is none. */
function useSecretMask(key: string) {
  const { read } = useConfig()
  const [mask, setMask] = useState<string>()
  // Needs a stable identity, because the effect below runs whenever this function changes. It
  // therefore reads again only for another key or another read function.
  const readMask = useCallback(async () => {
    const secret = await read(key, true)
    // An answer that is not a record counts as no secret.
    setMask(isRecord(secret) ? String(secret.maskedValue) : undefined)
  }, [read, key])
  // An effect may return only a cleanup function, so void drops the promise.
  useEffect(() => void readMask(), [readMask])
  return [mask, readMask] as const
}

interface DescribedFieldProps {
  label: string
  description: MessageDescriptor
  /**
   * The control is built by the caller, which must spread these attributes on it to tie it to the
   * label and the description.
   */
  children: (field: { id: string; 'aria-describedby': string }) => ReactNode
}

function DescribedField({ label, description, children }: DescribedFieldProps) {
  const { formatMessage } = useIntl()
  // Unique for each instance, as both classifiers can show fields with the same labels on one
  // page.
  const id = useId()
  return (
    <div className="flex flex-col gap-1.5">
      <FieldLabel htmlFor={id}>{label}</FieldLabel>
      <p id={`${id}-description`} className="text-text-quiet text-xs">
        {formatMessage(description)}
      </p>
      {children({ id, 'aria-describedby': `${id}-description` })}
    </div>
  )
}
