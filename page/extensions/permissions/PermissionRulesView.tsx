import { useIntl } from 'react-intl'
import { BackButton } from '../../shell/navigation/BackButton'
import { PageShell } from '../../ui/PageShell'
import { ScrollArea } from '../../ui/ScrollArea'
import { ExtensionRules } from './ExtensionRules'
import { permissionSettingMessages as messages } from './messages'
import { RulesBadge } from './PermissionRulesModal'

/** The rules as a page of their own. */
export function PermissionRulesView({ onClose }: { onClose: () => void }) {
  const { formatMessage } = useIntl()
  return (
    <PageShell>
      <ScrollArea className="min-h-0 flex-1">
        <div className="mx-auto max-w-3xl px-8 pt-6 pb-16">
          <BackButton variant="ghost" className="mb-4 -ml-4" onClick={onClose} />
          <RulesBadge />
          <h1 className="font-medium text-3xl">{formatMessage(messages.permissionRules)}</h1>
          <p className="mt-2 mb-8 text-sm text-text-quiet">
            {formatMessage(messages.permissionRulesDescription)}
          </p>
          <ExtensionRules title={formatMessage(messages.extensionRules)} />
        </div>
      </ScrollArea>
    </PageShell>
  )
}
