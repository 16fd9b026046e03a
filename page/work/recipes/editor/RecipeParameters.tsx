/*
 * Shows the recipe's parameters as cards that open and close, below a field for adding one by
 * name. The parameters live in the form, while the typed name and the set of open cards are local.
 * Adding, editing and removing pass a function to `change`, so they build on the newest list, not
 * on the rendered one. Parameters are addressed by key throughout, which is why an edit or a
 * removal reaches all entries that share a key.
 */
import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { RecipeParameter } from '../../../../protocol/records/recipes'
import { Button } from '../../../ui/Button'
import { Input } from '../../../ui/Input'
import { onEnter } from '../../../ui/onEnter'
import { onLeave } from '../../../ui/onLeave'
import { afterPress } from './afterPress'
import { Heading } from './fields/Heading'
import { ParameterInput } from './fields/ParameterInput'
import { recipeFormFieldsMessages as messages } from './messages'
import type { RecipeForm } from './recipeForm'
import { isParameterUsed } from './templateParameters'

interface Props {
  form: RecipeForm
  createParameter: (key: string) => RecipeParameter
}

/** The parameters that a recipe asks for when it starts. */
export function RecipeParameters({ form: { values, change }, createParameter }: Props) {
  const { formatMessage } = useIntl()
  const [newKey, setNewKey] = useState('')
  // Holds keys instead of positions, so the right cards stay open when the list changes.
  const [expanded, setExpanded] = useState<ReadonlySet<string>>(new Set())
  const newField = useRef<HTMLInputElement>(null)
  // Recipe files can define a parameter twice. A single card edits both.
  const shown = values.parameters.filter(
    ({ key }, index, all) => key.trim() && all.findIndex((one) => one.key === key) === index,
  )

  // Runs on Enter, on a click and after the focus leaves the fieldset. Blank text ends it early,
  // so leaving an empty field has no effect. ` city ` is stored as `city`.
  function add() {
    const key = newKey.trim()
    if (!key) return
    if (!shown.some((parameter) => parameter.key === key))
      change(({ parameters }) => ({ parameters: [...parameters, createParameter(key)] }))
    // Also reached for a name that exists already: no second entry is made, but its card opens,
    // which shows the user where it is.
    setExpanded(new Set(expanded).add(key))
    setNewKey('')
  }
  function toggle(key: string) {
    // Works on a copy, since React skips the update when it gets the same set object again.
    const next = new Set(expanded)
    // `delete` returns false if the key wasn't in the set, which means the card was closed and has
    // to open.
    if (!next.delete(key)) next.add(key)
    setExpanded(next)
  }
  const edit = (key: string, changed: Partial<RecipeParameter>) =>
    change(({ parameters }) => ({
      parameters: parameters.map((one) => (one.key === key ? { ...one, ...changed } : one)),
    }))
  function remove(key: string) {
    change(({ parameters }) => ({ parameters: parameters.filter((one) => one.key !== key) }))
    // The focused delete button vanishes with its card, so the focus needs a new place.
    newField.current?.focus()
  }

  return (
    <section className="flex flex-col gap-2">
      <Heading label={messages.parametersLabel} description={messages.parametersDescription} />
      {/* Adds the name on blur, so that it isn't lost when the user clicks Save. */}
      <fieldset onBlur={onLeave(() => afterPress(add))} className="flex gap-2">
        <Input
          ref={newField}
          aria-label={formatMessage(messages.parameterNamePlaceholder)}
          placeholder={formatMessage(messages.parameterNamePlaceholder)}
          autoComplete="off"
          spellCheck={false}
          value={newKey}
          onChange={(event) => setNewKey(event.target.value)}
          onKeyDown={onEnter(add)}
        />
        <Button variant="outline" disabled={!newKey.trim()} onClick={add}>
          {formatMessage(messages.addParameter)}
        </Button>
      </fieldset>
      {shown.map((parameter) => (
        <ParameterInput
          key={parameter.key}
          parameter={parameter}
          isUnused={!isParameterUsed(parameter.key, values)}
          isExpanded={expanded.has(parameter.key)}
          onToggleExpanded={toggle}
          onChange={edit}
          onDelete={remove}
        />
      ))}
    </section>
  )
}
