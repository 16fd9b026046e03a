import { Plus, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { BusyButton } from '../../../ui/BusyButton'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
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
    <header className="mx-auto w-full max-w-6xl px-8 pt-6 pb-4">
      <div className="flex flex-wrap items-center gap-2">
        <h1 className="mr-auto font-medium text-3xl">{formatMessage(messages.scheduler)}</h1>
        <BusyButton variant="outline" isBusy={isRefreshing} onClick={refresh}>
          <RefreshCw className={cn(isRefreshing && 'animate-spin')} />
          {formatMessage(isRefreshing ? messages.refreshing : messages.refresh)}
        </BusyButton>
        <Button onClick={onCreate}>
          <Plus />
          {formatMessage(messages.createSchedule)}
        </Button>
      </div>
      <p className="mt-2 text-sm text-text-quiet">{formatMessage(messages.description)}</p>
    </header>
  )
}
