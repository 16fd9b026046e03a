import { useState } from 'react'
import { useSave } from './useSave'

/**
 * What is chosen, and the function that chooses. A choice shows at once, and the stored value again
 * when it could not be stored, of which the user is told by the setting's name.
 */
export function useChoice<Value>(
  name: string,
  stored: Value,
  store: (choice: Value) => Promise<unknown>,
) {
  const save = useSave()
  const [chosen, setChosen] = useState<{ value: Value }>()

  async function choose(value: Value) {
    const choice = { value }
    setChosen(choice)
    await save(name, () => store(value))
    setChosen((now) => (now === choice ? undefined : now))
  }
  return [chosen ? chosen.value : stored, choose] as const
}
