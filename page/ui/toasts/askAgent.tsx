import { LoaderCircle } from 'lucide-react'
import { createContext, type MouseEvent, type ReactNode, useContext, useState } from 'react'
import { Button, type ButtonProps } from '../Button'

/** Opens a chat with the prompt. Reports failures to the user by itself. */
export type AskAgent = (prompt: string) => Promise<void>

/** Function with which toasts ask the agent. Without it they don't offer to. */
export const AskAgentContext = createContext<AskAgent | undefined>(undefined)

/** State shared by all buttons of a toast: while one question is being sent, all are disabled. */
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
    // Keeps the click from the toast, which would close.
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
