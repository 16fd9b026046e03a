import { useIntl } from 'react-intl'
import { PageContent, PageHeader, PageShell } from '../../ui/PageShell'
import { wechatSectionMessages as messages } from './messages'
import { WechatGatewaySection } from './WechatGatewaySection'

export function WechatPage() {
  const { formatMessage } = useIntl()
  return (
    <PageShell>
      <PageHeader
        title={formatMessage(messages.title)}
        description={formatMessage(messages.description)}
      />
      <PageContent>
        <WechatGatewaySection />
      </PageContent>
    </PageShell>
  )
}
