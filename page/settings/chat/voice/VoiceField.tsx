/*
 * Shows one voice setting as a labelled input and stores it on commit, changing only that setting.
 */
import { type ComponentProps, useId } from 'react'
import type { KestroVoice } from '../../../../bridge/settings'
import { FieldLabel } from '../../../ui/FieldLabel'
import { CommitInput } from '../../CommitInput'
import { useSave } from '../../useSave'
import type { VoiceSettings } from './useVoiceSettings'

/**
 * Maps boolean settings to never, which the indexing then drops from the union, so a switch
 * setting can't be passed here.
 */
type TextOrNumber = {
  [Setting in keyof KestroVoice]: KestroVoice[Setting] extends boolean ? never : Setting
}[keyof KestroVoice]

interface Props
  extends Pick<ComponentProps<'input'>, 'id' | 'type' | 'placeholder' | 'min' | 'max' | 'step'> {
  settings: VoiceSettings
  setting: TextOrNumber
  label: string
}

/** A text or number field for one of the voice settings. */
export function VoiceField({ settings, setting, label, id, ...input }: Props) {
  const save = useSave()
  // Called even if an id is given, since hooks may not be conditional.
  const ownId = useId()
  const { voice, store } = settings
  const stored = voice[setting]
  return (
    <div className="flex min-w-0 flex-1 flex-col gap-1.5">
      <FieldLabel htmlFor={id ?? ownId}>{label}</FieldLabel>
      <CommitInput
        id={id ?? ownId}
        autoComplete={input.type === 'password' ? 'new-password' : 'off'}
        spellCheck={false}
        value={String(stored)}
        onCommit={(typed) => {
          // The type of the stored value decides, not the input's type: '2' becomes 2 for a number
          // setting, and an emptied field becomes 0.
          const value = typeof stored === 'number' ? Number(typed) : typed
          return save(label, () => store({ [setting]: value }))
        }}
        {...input}
      />
    </div>
  )
}
