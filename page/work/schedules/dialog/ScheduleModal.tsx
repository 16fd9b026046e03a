import { Clock } from 'lucide-react'
import { type FormEvent, useId, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { Recipe } from '../../../../protocol/records/recipes'
import { useFrozen } from '../../../core/hooks/useFrozen'
import { Button } from '../../../ui/Button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../../ui/Dialog'
import { FieldLabel } from '../../../ui/FieldLabel'
import { Input } from '../../../ui/Input'
import { ScrollingFields } from '../../../ui/ScrollingFields'
import { useUnsavedQuestion } from '../../../ui/useUnsavedQuestion'
import { CronPicker } from '../cron/CronPicker'
import { defaultCron } from '../cron/defaultCron'
import { describeMissingParameter } from '../describeMissingParameter'
import { ErrorBox } from '../ErrorBox'
import { scheduleModalMessages as messages } from './messages'
import { RecipeSourceFields } from './RecipeSourceFields'
import { slugifyScheduleName } from './slugifyScheduleName'
import { type SourceKind, useRecipeSource } from './useRecipeSource'

/** Result of the dialog. Only the cron expression when an existing schedule was edited. */
export type ScheduleSubmission =
  | string
  | { sourceType: 'saved'; recipeId: string; cron: string }
  | { sourceType: Exclude<SourceKind, 'saved'>; id: string; recipe: Recipe; cron: string }

interface FormProps {
  /** Schedule to edit; undefined to create one. */
  schedule?: { id: string; cron: string }
  /** Recipe link to fill in for a new schedule. */
  initialDeepLink?: string
  onSubmit: (submission: ScheduleSubmission) => void
  onClose: () => void
  /** True while the parent saves the submission. */
  isLoadingExternally?: boolean
  /** Error of the parent's last attempt to save. */
  apiErrorExternally?: string
}

/** Form that creates a schedule or changes its time. The parent saves it and closes the dialog. */
export function ScheduleModal({ isOpen, ...form }: FormProps & { isOpen: boolean }) {
  const { formatMessage } = useIntl()
  const { isLoadingExternally, onClose } = form
  /** Keeps the content during the dialog's closing animation. */
  const schedule = useFrozen(form.schedule, !isOpen)
  // Prevents closing by accident, which would discard the input.
  const stayOpen = (event: Event) => event.preventDefault()
  return (
    <Dialog open={isOpen} onOpenChange={() => !isLoadingExternally && onClose()}>
      <DialogContent
        onEscapeKeyDown={stayOpen}
        onInteractOutside={stayOpen}
        className="flex max-h-[85vh] flex-col sm:max-w-xl"
        {...(!schedule && { 'aria-describedby': undefined })}
      >
        <DialogHeader className="pr-6">
          <DialogTitle className="flex items-center gap-2">
            <Clock className="size-5 shrink-0" />
            {formatMessage(schedule ? messages.editSchedule : messages.createNewSchedule)}
          </DialogTitle>
          {schedule && (
            <DialogDescription className="[overflow-wrap:anywhere]">
              {schedule.id}
            </DialogDescription>
          )}
        </DialogHeader>
        <ScheduleForm {...form} schedule={schedule} />
      </DialogContent>
    </Dialog>
  )
}

function ScheduleForm(props: FormProps) {
  const { schedule, initialDeepLink = '', onSubmit, onClose } = props
  const { isLoadingExternally: isSubmitting = false, apiErrorExternally } = props
  const intl = useIntl()
  const { formatMessage } = intl
  const nameId = useId()
  const [typedName, setTypedName] = useState<string>()
  const [cron, setCron] = useState(defaultCron)
  const [isCronValid, setIsCronValid] = useState(true)
  const { setError, ...sourceFields } = useRecipeSource(initialDeepLink, () =>
    setTypedName((typed) => typed || undefined),
  )
  const { source } = sourceFields
  const recipe = source.kind === 'saved' ? source.saved?.recipe : source[source.kind].recipe
  const name = typedName ?? slugifyScheduleName(recipe?.title ?? '')
  const isEdited = useRef(false)
  const { question } = useUnsavedQuestion(() => isEdited.current, onClose)

  function findSubmission(): ScheduleSubmission | undefined {
    if (schedule) return cron
    if (source.kind === 'saved')
      return source.saved && { sourceType: 'saved', recipeId: source.saved.id, cron }
    return recipe && { sourceType: source.kind, id: name.trim(), recipe, cron }
  }

  function submit(event: FormEvent) {
    event.preventDefault()
    if (isSubmitting || !isCronValid) return
    setError()
    const submission = findSubmission()
    const missing = !schedule && recipe && describeMissingParameter(recipe, intl)
    if (!schedule && source.kind !== 'saved' && !name.trim())
      setError(formatMessage(messages.scheduleIdRequired))
    else if (submission === undefined) setError(formatMessage(messages.provideValidRecipe))
    else if (missing) setError(missing)
    else onSubmit(submission)
  }

  return (
    <form
      onSubmit={submit}
      onChange={() => {
        isEdited.current = true
      }}
      className="flex min-h-0 flex-col gap-4 text-sm"
    >
      <ScrollingFields>
        <ErrorBox error={apiErrorExternally} />
        <ErrorBox error={source.error} />
        {!schedule && source.kind !== 'saved' && (
          <div className="flex flex-col gap-2">
            <FieldLabel htmlFor={nameId} isRequired>
              {formatMessage(messages.nameLabel)}
            </FieldLabel>
            <Input
              id={nameId}
              required
              value={name}
              placeholder={formatMessage(messages.namePlaceholder)}
              onChange={(event) => setTypedName(event.target.value)}
            />
          </div>
        )}
        {!schedule && <RecipeSourceFields {...sourceFields} />}
        <div className="flex flex-col gap-2">
          <FieldLabel>{formatMessage(messages.scheduleLabel)}</FieldLabel>
          <CronPicker schedule={schedule} onChange={setCron} isValid={setIsCronValid} />
        </div>
      </ScrollingFields>
      <DialogFooter>
        <Button variant="outline" onClick={onClose} disabled={isSubmitting}>
          {formatMessage(messages.cancel)}
        </Button>
        <Button type="submit" disabled={isSubmitting || !isCronValid}>
          {formatMessage(
            schedule
              ? isSubmitting
                ? messages.updating
                : messages.updateSchedule
              : isSubmitting
                ? messages.creating
                : messages.createSchedule,
          )}
        </Button>
      </DialogFooter>
      {question}
    </form>
  )
}
