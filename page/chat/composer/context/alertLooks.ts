import { AlertType } from './contextAlert'

interface Look {
  box: string
  /** Colour of the dot on the meter; undefined for mere information. */
  dot?: string
}

export const alertLooks: Record<AlertType, Look> = {
  [AlertType.Error]: { box: 'bg-[#d7040e] text-white', dot: 'bg-[#d7040e]' },
  [AlertType.Warning]: { box: 'bg-[#cc4b03] text-white', dot: 'bg-[#cc4b03]' },
  [AlertType.Info]: { box: 'bg-black text-white dark:bg-white dark:text-black' },
}
