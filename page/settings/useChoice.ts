import { useState } from 'react'
import { useSave } from './useSave'

/**
 * A stored choice that updates optimistically: the new value shows at once. If storing fails, the
 * user gets a notice with the setting's name, and the old value returns.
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
