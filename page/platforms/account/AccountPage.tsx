import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { usePlatformMode } from '../../core/session/platformMode'
import { ScreenColumn, ScreenContent, wholeWindow } from '../../shell/layout/wholeWindowScreens'
import { ScrollArea } from '../../ui/ScrollArea'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../ui/Tabs'
import { bringIntoView } from '../bringIntoView'
import { AqoWorkbenchMenu } from '../workbench/AqoWorkbenchMenu'
import { HoxWorkbenchMenu } from '../workbench/HoxWorkbenchMenu'
import { AqoAccountSection } from './aqo/AqoAccountSection'
import { HoxAccountSection } from './hox/HoxAccountSection'
import { toSiteAddress } from './hox/knownSite'
import { accountPageMessages as messages } from './messages'

export type AccountTab = 'aqo' | 'hox'

interface Props {
  onClose: () => void
  /** Defaults to the tab of the platform in use. */
  initialTab?: AccountTab
}

/** The user's accounts on both platforms, beside links to the platforms' web pages. */
export function AccountPage({ onClose, initialTab }: Props) {
  const { formatMessage } = useIntl()
  const { mode, config } = usePlatformMode()
  const [tab, setTab] = useState(initialTab)
  const [lastGiven, setLastGiven] = useState(initialTab)
  if (initialTab !== lastGiven) {
    setLastGiven(initialTab)
    if (initialTab) setTab(initialTab)
  } else if (!tab && config) setTab(mode)
  const top = useRef<HTMLDivElement>(null)

  function choose(chosen: string) {
    setTab(chosen === 'hox' ? 'hox' : 'aqo')
    bringIntoView(top.current)
  }

  const title = formatMessage(messages.title)
  return (
    <Tabs value={tab ?? ''} onValueChange={choose} className={wholeWindow}>
      <ScreenColumn label={title} onClose={onClose}>
        <hr className="border-border-primary" />
        <ScrollArea className="-mx-2 min-h-0 flex-1" paddingX={2} paddingY={2}>
          {tab === 'aqo' && <AqoPages />}
          {tab === 'hox' && config && (
            <HoxWorkbenchMenu url={toSiteAddress(config.url)} secret={config.secret} />
          )}
        </ScrollArea>
      </ScreenColumn>
      <ScreenContent title={title}>
        <div ref={top} />
        <TabsList className="sticky top-0 z-10 bg-background-primary pb-4">
          <TabsTrigger value="aqo">{formatMessage(messages.tabAqo)}</TabsTrigger>
          <TabsTrigger value="hox">{formatMessage(messages.tabHox)}</TabsTrigger>
        </TabsList>
        <TabsContent value="aqo">
          <AqoAccountSection />
        </TabsContent>
        <TabsContent value="hox">
          <HoxAccountSection />
        </TabsContent>
      </ScreenContent>
    </Tabs>
  )
}

function AqoPages() {
  const { formatMessage } = useIntl()
  const status = useAqoStatus()
  if (!status) return null
  if (status.loggedIn && status.user)
    return <AqoWorkbenchMenu user={status.user} server={status.server} />
  return <p className="px-3 text-sm text-text-quiet">{formatMessage(messages.aqoMenuHint)}</p>
}
