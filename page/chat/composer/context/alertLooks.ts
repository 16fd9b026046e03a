import { CircleX, Info, type LucideIcon, TriangleAlert } from 'lucide-react'
import { AlertType } from './contextAlert'

interface Look {
  Icon: LucideIcon
  box: string
  /** Of the mark on the meter; what is no more than information gets none. */
  dot?: string
}

export const alertLooks: Record<AlertType, Look> = {
  [AlertType.Error]: { Icon: CircleX, box: 'bg-[#d7040e] text-white', dot: 'bg-[#d7040e]' },
  [AlertType.Warning]: { Icon: TriangleAlert, box: 'bg-[#cc4b03] text-white', dot: 'bg-[#cc4b03]' },
  [AlertType.Info]: { Icon: Info, box: 'bg-black text-white dark:bg-white dark:text-black' },
}
