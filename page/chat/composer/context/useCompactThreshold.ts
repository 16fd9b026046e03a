import { useEffect, useState } from 'react'
import { useConfig } from '../../../core/config/ConfigProvider'

const configKey = 'QEM_AUTO_COMPACT_THRESHOLD'
const defaultThreshold = 0.8

/** The percentages that the user can choose. */
export const lowestPercent = 1
export const highestPercent = 99

/** Fraction of the context at which the backend compacts a conversation automatically. */
export function useCompactThreshold() {
  const { config, read, upsert } = useConfig()
  const known = config[configKey]
  const [threshold, setThreshold] = useState(typeof known === 'number' ? known : defaultThreshold)

  useEffect(() => {
    read(configKey, false, { throwOnError: true })
      .then((value) => {
        if (typeof value === 'number') setThreshold(value)
      })
      .catch((error) => console.error('Error fetching auto-compact threshold:', error))
  }, [read])

  async function saveThreshold(fraction: number) {
    await upsert(configKey, fraction)
    setThreshold(fraction)
  }
  return { threshold, saveThreshold }
}
