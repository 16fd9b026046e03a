import { RotateCw } from 'lucide-react'
import { cn } from '../../ui/cn'
import { IconButton } from './NavButtons'

interface Props {
  label: string
  refreshing: boolean
  onClick: () => void
  'data-testid': string
}

export const RefreshButton = ({ label, refreshing, ...rest }: Props) => (
  <IconButton title={label} aria-label={label} disabled={refreshing} {...rest}>
    <RotateCw className={cn(refreshing && 'animate-spin')} />
  </IconButton>
)
