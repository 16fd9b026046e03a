import { useState } from 'react'
import { useSave } from './useSave'

/**
 * Whether a switch is on, and what a click on it does. It shows the choice at once, and the stored
 * value again when the choice could not be stored, of which the user is told by the setting's name.
 */
export function useChoice(
  name: string,
  stored: boolean,
  store: (isOn: boolean) => Promise<unknown>,
) {
  const save = useSave()
  const [chosen, setChosen] = useState<boolean>()

  async function choose(next: boolean) {
    setChosen(next)
    await save(name, () => store(next))
    setChosen((now) => (now === next ? undefined : now))
  }
  return [chosen ?? stored, choose] as const
}
