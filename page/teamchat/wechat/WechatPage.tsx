import { PageShell } from '../../ui/PageShell'
import { ScrollArea } from '../../ui/ScrollArea'
import { WechatGatewaySection } from './WechatGatewaySection'

export const WechatPage = () => (
  <PageShell>
    <ScrollArea className="min-h-0 flex-1">
      <div className="mx-auto max-w-5xl px-8 pt-6 pb-16">
        <WechatGatewaySection />
      </div>
    </ScrollArea>
  </PageShell>
)
