import { type KeyboardEvent, type RefObject, useId, useState } from 'react'
import type { ColabMember } from '../client/records'
import { MemberMentionList } from './MemberMentionList'
import { findCandidates, findMemberMention, type MemberMention } from './offerMentions'

interface Options {
  text: string
  members: readonly ColabMember[]
  me: string
  inputRef: RefObject<HTMLTextAreaElement | null>
}

/** The list of members to mention, which opens when the user types an "@". */
export function useMemberMentions({ text, members, me, inputRef }: Options) {
  const id = useId()
  const [found, setMention] = useState<MemberMention>()
  const [selected, setSelected] = useState(0)
  // Ignores an outdated mention: the text may have been sent, or belong to another group now.
  const mention = found && text.startsWith(`@${found.query}`, found.start) ? found : undefined
  const candidates = mention ? findCandidates(members, me, mention.query) : []

  function choose(member: ColabMember | undefined) {
    const box = inputRef.current
    if (!mention || !member || !box) return
    box.focus()
    box.setSelectionRange(mention.start, mention.start + 1 + mention.query.length)
    // `execCommand` is deprecated, but the only way to insert text that the user can undo.
    document.execCommand('insertText', false, `@${member.name} `)
    setMention(undefined)
  }

  return {
    onType({ value, selectionStart }: HTMLTextAreaElement) {
      setMention(findMemberMention(value, selectionStart))
      setSelected(0)
    },

    /** Handles a key for the open list. True when the list has used it. */
    handleKey(event: KeyboardEvent): boolean {
      if (!mention) return false
      const { length } = candidates
      if (event.key === 'Escape') setMention(undefined)
      else if (length === 0) return false
      else if (event.key === 'ArrowDown') setSelected((selected + 1) % length)
      else if (event.key === 'ArrowUp') setSelected((selected + length - 1) % length)
      else if (event.key === 'Enter' || event.key === 'Tab') choose(candidates[selected])
      else return false
      event.preventDefault()
      return true
    },

    inputProps: mention && {
      'aria-controls': id,
      'aria-activedescendant': `${id}-${selected}`,
    },

    list: mention && (
      <MemberMentionList id={id} candidates={candidates} selected={selected} onChoose={choose} />
    ),
  }
}
