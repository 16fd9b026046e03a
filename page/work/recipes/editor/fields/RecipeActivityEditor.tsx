/*
 * Edits the introduction and the suggested prompts of a recipe, which share one flat list of
 * strings. `readMessage` and `listButtons` take the two parts out of that list, and `withMessage`
 * puts an edited introduction back in. The list belongs to the parent and is replaced as a whole
 * on each edit; only the text being typed for a new prompt is local. That text is added on Enter,
 * on a click, or once the focus has left the fieldset and a pending press is over.
 */
import { X } from 'lucide-react'
import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { cut } from '../../../../core/shorten'
import { Button } from '../../../../ui/Button'
import { Input } from '../../../../ui/Input'
import { keyValueMessages } from '../../../../ui/keyValues/messages'
import { onEnter } from '../../../../ui/onEnter'
import { onLeave } from '../../../../ui/onLeave'
import { TextAreaField } from '../../../../ui/TextField'
import { afterPress } from '../afterPress'
import { listButtons, readMessage, withMessage } from './activities'
import { Heading } from './Heading'
import { recipeActivityEditorMessages as messages } from './messages'

interface Props {
  activities?: readonly string[]
  /**
   * Receives the complete new list, introduction included, and not just the part that changed.
   */
  setActivities: (activities: string[]) => void
  /** Called when a text field loses the focus, and after an activity was added. */
  onBlur?: () => void
}

const maxPillLength = 100

/** Edits what a recipe's chat shows at first: an introduction and suggested prompts. */
export function RecipeActivityEditor({ activities = [], setActivities, onBlur }: Props) {
  const { formatMessage } = useIntl()
  const [newActivity, setNewActivity] = useState('')
  const newField = useRef<HTMLInputElement>(null)
  const buttons = listButtons(activities)

  // Blank text is ignored, so leaving the empty field adds nothing. Otherwise the trimmed text
  // goes to the end of the list, and the input is emptied for the next one.
  function add() {
    const text = newActivity.trim()
    if (!text) return
    setActivities([...activities, text])
    setNewActivity('')
    // After Enter the focus stays in the input, so no blur would report the new text. The call
    // comes after `setActivities`, so that a handler which looks through the activities can find
    // the addition.
    onBlur?.()
  }
  // Filters the full list and not `buttons`, since saving the buttons alone would lose the
  // introduction. It matches by text, so identical prompts disappear together.
  function remove(text: string) {
    setActivities(activities.filter((entry) => entry !== text))
    // The pressed button vanishes with its pill, so the focus moves to the input.
    newField.current?.focus()
  }

  return (
    <section className="flex flex-col gap-4">
      <Heading label={messages.activitiesLabel} description={messages.activitiesDescription} />
      <TextAreaField
        label={formatMessage(messages.messageLabel)}
        hint={messages.messageDescription}
        placeholder={formatMessage(messages.messagePlaceholder)}
        autoCorrect="off"
        autoCapitalize="off"
        spellCheck={false}
        value={readMessage(activities)}
        onChange={(text) => setActivities(withMessage(activities, text))}
        onBlur={onBlur}
      />
      <div className="flex flex-col gap-2">
        <Heading
          label={messages.activityButtonsLabel}
          description={messages.activityButtonsDescription}
        />
        {buttons.length > 0 && (
          <ul className="flex flex-wrap gap-2">
            {buttons.map((text, index) => (
              <Pill key={index} text={text} onRemove={() => remove(text)} />
            ))}
          </ul>
        )}
        {/* Adds the text on blur, so that it isn't lost when the user clicks Save. */}
        <fieldset onBlur={onLeave(() => afterPress(add))} className="flex gap-2">
          <Input
            ref={newField}
            aria-label={formatMessage(messages.addNewActivityPlaceholder)}
            placeholder={formatMessage(messages.addNewActivityPlaceholder)}
            value={newActivity}
            onChange={(event) => setNewActivity(event.target.value)}
            onKeyDown={onEnter(add)}
            onBlur={onBlur}
          />
          <Button variant="outline" disabled={!newActivity.trim()} onClick={add}>
            {formatMessage(messages.addActivity)}
          </Button>
        </fieldset>
      </div>
    </section>
  )
}

/**
 * One suggested prompt with a button to remove it. The list uses positions as React keys, because
 * two prompts can have the same text. This works as long as the pill holds no state of its own.
 */
function Pill({ text, onRemove }: { text: string; onRemove: () => void }) {
  const { formatMessage } = useIntl()
  // A text of exactly 100 characters is shown whole. From 101 on it is shortened and followed by
  // dots, and the full text moves to the tooltip. The label of the remove button keeps the full
  // text in both cases.
  const isLong = text.length > maxPillLength
  return (
    <li
      title={isLong ? text : undefined}
      className="flex items-center gap-1 rounded-2xl bg-background-secondary py-1 pr-1 pl-3 text-sm [overflow-wrap:anywhere]"
    >
      {isLong ? `${cut(text, maxPillLength)}...` : text}
      <Button
        variant="ghost"
        shape="round"
        size="xs"
        aria-label={formatMessage(keyValueMessages.remove, { key: text })}
        onClick={onRemove}
      >
        <X />
      </Button>
    </li>
  )
}
