import { useEffect, useState } from 'react'
import { useConfig } from '../../core/config/ConfigProvider'
import { type ContextOverrides, parseContextOverrides } from './contextOverrides'

const configKey = 'MODEL_CONTEXT_OVERRIDES'

/** The stored overrides, read anew whenever another model is in use. */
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

  /** The backend's own tools change the value too, so that it is read first. */
  async function write(key: string, size?: number) {
    const stored = await read(configKey, false, { throwOnError: true })
    const { [key]: _replaced, ...others } = parseContextOverrides(stored)
    const next: ContextOverrides = size === undefined ? others : { ...others, [key]: size }
    if (Object.keys(next).length > 0) await upsert(configKey, next)
    else await remove(configKey, false)
    setOverrides(next)
  }

  /** Sets one override, or removes it. The windows do so one after another. */
  const changeOverride = (key: string, size?: number): Promise<void> =>
    navigator.locks.request(`qem.config.${configKey}`, () => write(key, size))

  return { overrides, changeOverride }
}
