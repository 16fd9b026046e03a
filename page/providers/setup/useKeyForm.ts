import { type FormEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { listConfigExtensions } from '../../core/extensions/configuredExtensions'
import { findSharedSecrets } from '../../core/extensions/findSharedSecrets'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { valueRequired } from '../../ui/messages'
import { type ConfigValues, findMissingKeys, type ValidationErrors } from './configValues'
import { saveProviderForm } from './saveProviderConfigValues'
import { selectKey } from './selectKey'

interface Options {
  provider: ProviderRecord
  onSaved: () => Promise<void> | void
  /** Shows an error; undefined removes it. */
  onError: (message: string | undefined) => void
}

/** Holds, validates and saves the values of a provider's configuration keys. */
export function useKeyForm({ provider, onSaved, onError }: Options) {
  const [configValues, setConfigValues] = useState<ConfigValues>({})
  const [validationErrors, setValidationErrors] = useState<ValidationErrors>({})
  const [isBusy, setIsBusy] = useState(false)
  const intl = useIntl()

  /** Finds new secrets that would replace those of an extension. Saving again confirms it. */
  async function findSharedKeys(): Promise<ValidationErrors> {
    const typed = provider.metadata.config_keys
      .filter(({ name, secret }) => secret && configValues[name]?.value?.trim())
      .map(({ name }) => name)
    if (typed.length === 0) return {}
    const { extensions } = await listConfigExtensions()
    const { names = [], warning = '' } = findSharedSecrets(typed, [], extensions, intl) ?? {}
    const isConfirmed = names.every((name) => validationErrors[name] === warning)
    return isConfirmed ? {} : Object.fromEntries(names.map((name) => [name, warning]))
  }

  async function submit(event: FormEvent) {
    event.preventDefault()
    const form = event.currentTarget
    if (isBusy) return
    const missing = findMissingKeys(provider.metadata.config_keys, configValues)
    const errors = missing.map((name) => [
      name,
      intl.formatMessage(valueRequired, { paramName: name }),
    ])
    setValidationErrors(Object.fromEntries(errors))
    if (missing.length > 0) return
    setIsBusy(true)
    // The last error says nothing about the values that are being checked now.
    onError(undefined)
    try {
      const shared = await findSharedKeys()
      setValidationErrors(shared)
      if (Object.keys(shared).length > 0) return
      await saveProviderForm(provider, configValues)
      await onSaved()
    } catch (error) {
      onError(getErrorMessage(error))
      const { activeElement } = document
      // A click on the button leaves the focus nowhere, as the button is disabled meanwhile.
      const isNowhere = activeElement === document.body
      // The cause can be another value, such as the host, which the user is correcting already.
      const isInOtherField = activeElement?.matches('[type=text]')
      if (isNowhere || (form.contains(activeElement) && !isInOtherField)) selectKey(form)
    } finally {
      setIsBusy(false)
    }
  }

  /** Props for `DefaultProviderSetupForm`. */
  const fields = { provider, configValues, setConfigValues, validationErrors }
  return { fields, isBusy, submit }
}
