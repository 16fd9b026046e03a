import { type KeyboardEvent, type RefObject, useId, useState } from 'react'
import type { ColabMember } from '../client/records'
import { MemberMentionList } from './MemberMentionList'
import { findCandidates, findMemberMention, type MemberMention } from './memberMentions'

interface Options {
  text: string
  members: readonly ColabMember[]
  me: string
  inputRef: RefObject<HTMLTextAreaElement | null>
}

/** The list of members, which opens while the user types an "@". */
export function useMemberMentions({ text, members, me, inputRef }: Options) {
  const id = useId()
  const [found, setMention] = useState<MemberMention>()
  const [selected, setSelected] = useState(0)
  // The text may have gone out, or be that of another group now.
  const mention = found && text.startsWith(`@${found.query}`, found.start) ? found : undefined
  const candidates = mention ? findCandidates(members, me, mention.query) : []

  function choose(member: ColabMember | undefined) {
    const box = inputRef.current
    if (!mention || !member || !box) return
    box.focus()
    box.setSelectionRange(mention.start, mention.start + 1 + mention.query.length)
    // The one way that the user can undo.
    document.execCommand('insertText', false, `@${member.name} `)
    setMention(undefined)
  }

  return {
    onType({ value, selectionStart }: HTMLTextAreaElement) {
      setMention(findMemberMention(value, selectionStart))
      setSelected(0)
    },

    /** True for a key that belongs to the list. */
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
