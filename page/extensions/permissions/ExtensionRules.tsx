import { useEffect, useId } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import { getBuiltinExtensionDescription, getBuiltinExtensionName } from '../../ui/extensionNames'
import { compareByOrigin } from '../compareByOrigin'
import { PermissionRuleItem } from './PermissionRuleItem'

/** Pseudo extension for the tools that the platform itself provides. */
const platform: ConfiguredExtension = {
  type: 'builtin',
  name: 'platform',
  description: 'platform',
  enabled: true,
}

/** Lists the enabled extensions; each one opens the permissions of its tools. */
export function ExtensionRules({ title }: { title: string }) {
  const intl = useIntl()
  const titleId = useId()
  const { extensionsList, getExtensions } = useConfig()
  const extensions = [...extensionsList.filter(({ enabled }) => enabled), platform]

  useEffect(() => {
    getExtensions(true).catch((error) => console.error('Failed to load extensions:', error))
  }, [getExtensions])

  return (
    <section aria-labelledby={titleId} className="flex flex-col gap-2">
      <h2 id={titleId} className="font-medium text-sm">
        {title}
      </h2>
      {extensions.sort(compareByOrigin).map(({ name, description }) => (
        <PermissionRuleItem
          key={name}
          name={name}
          title={getBuiltinExtensionName(name, intl) ?? name}
          description={getBuiltinExtensionDescription(name, intl) ?? description ?? ''}
        />
      ))}
    </section>
  )
}
