import { useEffect, useState } from 'react'
import { useConfig } from '../../core/config/ConfigProvider'
import { type ContextOverrides, parseContextOverrides } from './contextOverrides'

const configKey = 'MODEL_CONTEXT_OVERRIDES'

/** The stored overrides, reloaded when the current model changes. */
export function useContextOverrides(currentKey: string) {
  const { read, upsert, remove } = useConfig()
  const [overrides, setOverrides] = useState<ContextOverrides>({})

  useEffect(() => {
    let isWanted = true
    read(configKey, false, { throwOnError: true }).then(
      (stored) => isWanted && setOverrides(parseContextOverrides(stored)),
      (error) => console.error('Failed to load model context overrides:', error),
    )
    return () => {
      isWanted = false
    }
  }, [read, currentKey])

  /** Reads the stored value first, as the backend's own tools change it too. */
  async function write(key: string, size?: number) {
    const stored = await read(configKey, false, { throwOnError: true })
    const { [key]: _replaced, ...others } = parseContextOverrides(stored)
    const next: ContextOverrides = size === undefined ? others : { ...others, [key]: size }
    if (Object.keys(next).length > 0) await upsert(configKey, next)
    else await remove(configKey, false)
    setOverrides(next)
  }

  /** Sets an override or, without a size, removes it. The lock makes windows take turns. */
  const changeOverride = (key: string, size?: number): Promise<void> =>
    navigator.locks.request(`qem.config.${configKey}`, () => write(key, size))

  return { overrides, changeOverride }
}
