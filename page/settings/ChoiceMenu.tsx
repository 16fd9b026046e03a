/*
 * Lets the user pick one of several string values from a menu. The component keeps no choice of
 * its own: a pick goes to the parent through onChoose, and the button's text changes only when the
 * parent passes the new value back.
 */
import { ChevronDown } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '../ui/Button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuTrigger,
} from '../ui/DropdownMenu'

interface Props<Value extends string> {
  /** The setting's name, for the button's accessible label. */
  name: string
  options: readonly { value: Value; label: string; note?: ReactNode }[]
  /**
   * A plain string, as the current value may be missing from the options.
   */
  value: string
  /** Text of the button when `value` is none of the options. */
  fallback?: string
  onChoose: (value: Value) => void
  /**
   * Runs each time the menu opens, but not when it closes.
   */
  onOpen?: () => void
  id?: string
}

/** A button with the current choice, which opens a menu of all options. */
export function ChoiceMenu<Value extends string>(props: Props<Value>) {
  // Without a fallback the button shows the raw value, so an unknown 'x' appears as 'x'.
  const { name, options, value, fallback = value, onChoose, onOpen, id } = props
  const current = options.find((option) => option.value === value)?.label ?? fallback

  function choose(wanted: string) {
    // The menu reports a plain string; finding its option gives back the narrower Value type
    // without a cast.
    const option = options.find((candidate) => candidate.value === wanted)
    // Picking the current value again does nothing.
    if (option && wanted !== value) onChoose(option.value)
  }
  return (
    <DropdownMenu onOpenChange={(isOpen) => isOpen && onOpen?.()}>
      <DropdownMenuTrigger asChild>
        <Button
          id={id}
          variant="outline"
          aria-label={`${name}: ${current}`}
          className="min-w-[min(16rem,100%)] max-w-full shrink justify-between"
        >
          <span className="truncate">{current}</span>
          <ChevronDown />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent
        align="start"
        collisionPadding={8}
        className="thin-scrollbar min-w-(--radix-dropdown-menu-trigger-width)"
      >
        <DropdownMenuRadioGroup value={value} onValueChange={choose}>
          {options.map((option) => (
            <DropdownMenuRadioItem key={option.value} value={option.value}>
              {option.label}
              {option.note}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
