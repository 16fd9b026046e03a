import { LoaderCircle } from 'lucide-react'
import { createContext, type MouseEvent, type ReactNode, useContext, useState } from 'react'
import { Button, type ButtonProps } from '../Button'

/** Opens a chat with this prompt, and tells the user itself when that fails. */
export type AskAgent = (prompt: string) => Promise<void>

/** How toasts reach the agent. Where nobody can ask it, they offer no such button. */
export const AskAgentContext = createContext<AskAgent | undefined>(undefined)

/** For all buttons of one toast: while one question is on its way, none can be asked. */
export function useAgentHelp() {
  const askAgent = useContext(AskAgentContext)
  const [asking, setAsking] = useState(false)
  if (!askAgent) return undefined
  return {
    asking,
    async ask(prompt: string) {
      setAsking(true)
      await askAgent(prompt).finally(() => setAsking(false))
    },
  }
}

interface Props extends Pick<ButtonProps, 'size' | 'className'> {
  prompt: string
  help: NonNullable<ReturnType<typeof useAgentHelp>>
  label: ReactNode
  askingLabel: ReactNode
}

export function AskAgentButton({ prompt, help, label, askingLabel, ...rest }: Props) {
  function onClick(event: MouseEvent) {
    // A click that reaches the toast closes it.
    event.stopPropagation()
    help.ask(prompt)
  }
  return (
    <Button variant="secondary" disabled={help.asking} onClick={onClick} {...rest}>
      {help.asking && <LoaderCircle className="animate-spin" />}
      {help.asking ? askingLabel : label}
    </Button>
  )
}
