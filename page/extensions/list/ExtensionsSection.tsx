import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { toggleExtensionDefault } from '../../core/extensions/changeDefaultExtensions'
import {
  type ConfiguredExtension,
  normalizeExtensionKey,
} from '../../core/extensions/extensionConfig'
import { isWindowOnSite } from '../../core/session/platformMode'
import { Skeleton } from '../../ui/Skeleton'
import { ExtensionList } from './ExtensionList'
import { extensionsSectionMessages as messages } from './messages'
import { useFreshExtensions } from './useFreshExtensions'

interface Props {
  searchTerm: string
  onConfigure: (extension: ConfiguredExtension) => void
}

/** All configured extensions with their on/off switches. */
export function ExtensionsSection({ searchTerm, onConfigure }: Props) {
  const { formatMessage } = useIntl()
  const { setExtensionEnabled } = useConfig()
  const { extensions, isLoading } = useFreshExtensions()

  const toggle = (extension: ConfiguredExtension) =>
    toggleExtensionDefault({
      toggle: extension.enabled ? 'toggleOff' : 'toggleOn',
      extensionConfig: extension,
      setEnabled: (enabled) =>
        setExtensionEnabled(extension.configKey ?? normalizeExtensionKey(extension.name), enabled),
    })

  return (
    <section>
      {isWindowOnSite() && (
        <p
          data-testid="hox-mode-extensions-banner"
          className="mb-6 rounded-md border border-border-warning bg-background-warning/10 p-3 text-sm"
        >
          {formatMessage(messages.hoxModeBanner)}
        </p>
      )}
      {isLoading ? (
        <Skeleton className="h-28 w-full" />
      ) : (
        <ExtensionList
          extensions={extensions}
          searchTerm={searchTerm}
          onToggle={toggle}
          onConfigure={onConfigure}
        />
      )}
    </section>
  )
}
