import { useIntl } from 'react-intl'
import { BackButton } from '../../shell/navigation/BackButton'
import { PageContent, PageHeader, PageShell } from '../../ui/PageShell'
import { ExtensionRules } from './ExtensionRules'
import { permissionSettingMessages as messages } from './messages'
import { RulesBadge } from './PermissionRulesModal'

/** The permission rules as a full page. */
export function PermissionRulesView({ onClose }: { onClose: () => void }) {
  const { formatMessage } = useIntl()
  return (
    <PageShell>
      <PageHeader
        above={
          <>
            <BackButton variant="ghost" className="mb-4 -ml-4" onClick={onClose} />
            <RulesBadge />
          </>
        }
        title={formatMessage(messages.permissionRules)}
        description={formatMessage(messages.permissionRulesDescription)}
      />
      <PageContent>
        <ExtensionRules title={formatMessage(messages.extensionRules)} />
      </PageContent>
    </PageShell>
  )
}
