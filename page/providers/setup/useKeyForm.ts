import { type FormEvent, useState } from 'react'
import { getErrorMessage } from '../../core/errors'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { type ConfigValues, findMissingKeys, type ValidationErrors } from './configValues'
import { saveProviderForm } from './saveProviderConfigValues'

interface Options {
  provider: ProviderRecord
  /** Says that a required key has no value. */
  describeMissing: (keyName: string) => string
  onSaved: () => Promise<void> | void
  onError: (message: string) => void
}

/** The values of a provider's keys while the user edits them, and their way to the backend. */
export function useKeyForm({ provider, describeMissing, onSaved, onError }: Options) {
  const [configValues, setConfigValues] = useState<ConfigValues>({})
  const [validationErrors, setValidationErrors] = useState<ValidationErrors>({})
  const [isBusy, setIsBusy] = useState(false)

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (isBusy) return
    const missing = findMissingKeys(provider.metadata.config_keys, configValues)
    setValidationErrors(Object.fromEntries(missing.map((name) => [name, describeMissing(name)])))
    if (missing.length > 0) return
    setIsBusy(true)
    try {
      await saveProviderForm(provider, configValues)
      await onSaved()
    } catch (error) {
      onError(getErrorMessage(error))
    } finally {
      setIsBusy(false)
    }
  }

  /** `fields` are the properties of the form that shows them. */
  const fields = { provider, configValues, setConfigValues, validationErrors }
  return { fields, isBusy, submit }
}
