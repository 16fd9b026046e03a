/*
 * Renders a button that shows and hides its children. The form values decide only whether the
 * section starts open; after that the button does. The children are first mounted when the section
 * opens, and closing it merely hides them.
 */
import { ChevronRight } from 'lucide-react'
import { type ReactNode, useEffect, useId, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { isFilled } from '../../../core/isFilled'
import { cn } from '../../../ui/cn'
import { recipeFormFieldsMessages as messages } from './messages'
import type { RecipeFormState } from './recipeForm'

interface Props {
  values: RecipeFormState
  children: ReactNode
}

/**
 * Empty lists and unfilled fields don't count, nor does a missing extension list.
 */
const usesAdvancedOptions = (values: RecipeFormState) =>
  values.activities.length > 0 ||
  values.parameters.length > 0 ||
  isFilled(values.jsonSchema) ||
  isFilled(values.model) ||
  isFilled(values.provider) ||
  !!values.extensions?.length

/**
 * Collapsible section for rarely used options, which starts open for a recipe that uses some. Stays
 * mounted to keep unsaved input.
 */
export function AdvancedOptions({ values, children }: Props) {
  const { formatMessage } = useIntl()
  const contentId = useId()
  // Read once: values that are filled in or emptied later neither open nor close the section.
  const [isOpen, setIsOpen] = useState(() => usesAdvancedOptions(values))
  // Turns true once and never back. Until then the children aren't rendered at all.
  const [wasOpen, setWasOpen] = useState(isOpen)
  const box = useRef<HTMLDivElement>(null)
  // Keeps a section that starts open from scrolling the form away when it appears.
  const [wasPressed, setWasPressed] = useState(false)
  // An effect, because the content must be visible before the box is scrolled to the top. Closing
  // doesn't scroll.
  useEffect(() => {
    if (isOpen && wasPressed) box.current?.scrollIntoView({ block: 'start' })
  }, [isOpen, wasPressed])
  return (
    <div ref={box} className="rounded-lg border border-border-primary">
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={contentId}
        onClick={() => {
          setIsOpen(!isOpen)
          setWasPressed(true)
          setWasOpen(true)
        }}
        className="flex w-full cursor-pointer items-center gap-3 rounded-lg px-4 py-3 text-left text-sm hover:bg-background-secondary"
      >
        <ChevronRight
          className={cn('size-4 shrink-0 transition-transform', isOpen && 'rotate-90')}
        />
        <span>
          <span className="block font-medium">{formatMessage(messages.advancedOptions)}</span>
          <span className="block text-text-quiet text-xs">
            {formatMessage(messages.advancedOptionsHint)}
          </span>
        </span>
      </button>
      <div
        id={contentId}
        hidden={!isOpen}
        className="flex flex-col gap-8 border-border-primary border-t p-4 [&[hidden]]:hidden"
      >
        {wasOpen && children}
      </div>
    </div>
  )
}
