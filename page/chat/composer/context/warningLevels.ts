export enum AlertType {
  Error = 'error',
  Warning = 'warning',
  Info = 'info',
}

/** `share` is the used part of the model's context, from 0 to 1. */
export function chooseAlertType(share: number): AlertType {
  if (share > 0.9) return AlertType.Error
  return share > 0.75 ? AlertType.Warning : AlertType.Info
}

interface Look {
  /** Colour of the text on the meter. */
  text: string
  /** Colour of the dot on the meter; undefined for mere information. */
  dot?: string
  box: string
}

export const alertLooks: Record<AlertType, Look> = {
  [AlertType.Error]: {
    text: 'text-red-600 dark:text-red-400',
    dot: 'bg-[#d7040e]',
    box: 'bg-[#d7040e] text-white',
  },
  [AlertType.Warning]: {
    text: 'text-orange-700 dark:text-orange-400',
    dot: 'bg-[#cc4b03]',
    box: 'bg-[#cc4b03] text-white',
  },
  [AlertType.Info]: {
    text: 'text-text-secondary',
    box: 'bg-black text-white dark:bg-white dark:text-black',
  },
}
