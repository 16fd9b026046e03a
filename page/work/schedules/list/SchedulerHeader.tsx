import { Plus, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { BusyButton } from '../../../ui/BusyButton'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { PageHeader } from '../../../ui/PageShell'
import { schedulesViewMessages as messages } from './messages'

interface Props {
  onRefresh: () => Promise<void>
  onCreate: () => void
}

export function SchedulerHeader({ onRefresh, onCreate }: Props) {
  const { formatMessage } = useIntl()
  const [isRefreshing, setIsRefreshing] = useState(false)

  async function refresh() {
    setIsRefreshing(true)
    await onRefresh()
    setIsRefreshing(false)
  }

  return (
    <PageHeader
      title={formatMessage(messages.scheduler)}
      description={formatMessage(messages.description)}
    >
      <BusyButton variant="outline" size="sm" isBusy={isRefreshing} onClick={refresh}>
        <RefreshCw className={cn(isRefreshing && 'animate-spin')} />
        {formatMessage(isRefreshing ? messages.refreshing : messages.refresh)}
      </BusyButton>
      <Button size="sm" onClick={onCreate}>
        <Plus />
        {formatMessage(messages.createSchedule)}
      </Button>
    </PageHeader>
  )
}
