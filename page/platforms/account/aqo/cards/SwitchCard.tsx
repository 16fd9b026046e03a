/*
 * Lays out a titled switch with a description and further content below it. It holds no state: the
 * parent supplies the position and decides what a change does.
 */
import type { ReactNode } from 'react'
import { Card } from '../../../../ui/Card'
import { Switch } from '../../../../ui/Switch'

interface Props {
  title: string
  description: string
  checked: boolean
  /**
   * Set by the parents while a change is being saved, and by the watch card also until its setting
   * has loaded.
   */
  disabled: boolean
  /**
   * Receives the wanted position, which may still be refused.
   */
  onChange: (checked: boolean) => void
  children: ReactNode
}

/** Card about something that runs in the background, with a switch to stop it. */
export function SwitchCard({ title, description, checked, disabled, onChange, children }: Props) {
  return (
    <Card className="gap-2 px-4 text-sm">
      <header className="flex items-center justify-between gap-4">
        <h3 className="font-medium text-base">{title}</h3>
        <Switch
          aria-label={title}
          checked={checked}
          disabled={disabled}
          onCheckedChange={onChange}
        />
      </header>
      <p className="text-text-quiet">{description}</p>
      {children}
    </Card>
  )
}
