import { useCallback, useEffect, useState } from 'react'

/** The available microphones. Their names are empty until the user grants access. */
export function useMicrophones() {
  /** Undefined until the devices are listed. */
  const [microphones, setMicrophones] = useState<readonly MediaDeviceInfo[]>()
  const list = useCallback(async () => {
    const devices = await navigator.mediaDevices.enumerateDevices()
    setMicrophones(devices.filter(({ kind }) => kind === 'audioinput'))
  }, [])
  useEffect(() => {
    const onChange = () =>
      void list().catch((error) => console.error('Failed to list microphones:', error))
    onChange()
    navigator.mediaDevices.addEventListener('devicechange', onChange)
    return () => navigator.mediaDevices.removeEventListener('devicechange', onChange)
  }, [list])

  async function askForAccess() {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
    for (const track of stream.getTracks()) track.stop()
    await list()
  }
  const hasAccess = microphones?.some(({ label }) => label) ?? false
  return { microphones, hasAccess, askForAccess }
}
