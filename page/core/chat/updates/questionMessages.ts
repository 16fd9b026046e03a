/*
 * Keeps the questions to the user, tool confirmations and elicitations, as messages with an
 * `actionRequired` item. Both kinds enter the transcript through `ask` and are later found by the
 * id in the item's data. An answered confirmation can be removed, whereas an elicitation stays and
 * has its outcome recorded. Where nothing changes, the result is an empty list of effects.
 */
import { readUpdateMeta } from '../../../../protocol/acpMeta'
import { isRecord } from '../../isRecord'
import { type ActionRequired, isElicitation, isToolConfirmation } from '../chatMessage'
import type {
  ElicitationRequestRecord,
  ElicitationStatus,
  PermissionRequestRecord,
} from '../requestRecords'
import type { Transcript } from '../transcript'
import { messagesChanged, type SessionEffect } from './effects'
import { newMessage } from './messageOfChunk'

function ask(transcript: Transcript, id: string, data: ActionRequired['data']) {
  transcript.append({
    ...newMessage({ role: 'assistant', id }),
    content: [{ type: 'actionRequired', data }],
  })
  return messagesChanged
}

export function addToolConfirmation(
  transcript: Transcript,
  { generation, request }: PermissionRequestRecord,
): readonly SessionEffect[] {
  const { toolCallId: id, title, rawInput, content, _meta } = request.toolCall
  // A repeated request replaces the earlier confirmation of the same call, whatever its
  // generation. Without this, two messages would share the id built below.
  removeToolConfirmation(transcript, id)
  const input = rawInput ?? {}
  const texts = (content ?? []).flatMap((entry) =>
    entry.type === 'content' && entry.content.type === 'text' ? entry.content.text : [],
  )
  return ask(transcript, `acp_permission_${id}`, {
    actionType: 'toolConfirmation',
    generation,
    id,
    toolName: readUpdateMeta(_meta).toolCall?.toolName ?? title ?? id,
    // Arguments that aren't an object must be shown to the user as well.
    arguments: isRecord(input) ? input : { input },
    prompt: texts[0],
    offersAlways: request.options.some(({ kind }) => kind === 'allow_always'),
  })
}

/** Without `generation`, removes the confirmations of all requests for the tool call. */
export function removeToolConfirmation(
  transcript: Transcript,
  toolCallId: string,
  generation?: string,
): readonly SessionEffect[] {
  const removed = transcript.rewrite((message) => {
    // With generation 'g2', a confirmation from 'g1' for the same call stays; without a
    // generation, both go.
    const rest = message.content.filter(
      (item) =>
        !isToolConfirmation(item) ||
        item.data.id !== toolCallId ||
        (generation !== undefined && item.data.generation !== generation),
    )
    if (rest.length === message.content.length) return message
    // A message may hold other items too, so it's dropped only when nothing is left in it.
    return rest.length > 0 ? { ...message, content: rest } : undefined
  })
  return removed ? messagesChanged : []
}

export function addElicitation(
  transcript: Transcript,
  { id, request, expiresAt }: ElicitationRequestRecord,
): readonly SessionEffect[] {
  // A request that arrives again is ignored, which also preserves an outcome that was already
  // recorded.
  if (transcript.findById(id) !== undefined) return []
  return ask(transcript, id, {
    actionType: 'elicitation',
    id,
    message: request.message,
    requested_schema: request.requestedSchema,
    expiresAt,
  })
}

export function setElicitationStatus(
  transcript: Transcript,
  id: string,
  status: ElicitationStatus,
): readonly SessionEffect[] {
  // All three flags are written each time, so a later status replaces an earlier one: 'cancelled'
  // gives false, true, false.
  const outcome = {
    isSubmitted: status === 'submitted',
    isCancelled: status === 'cancelled',
    isExpired: status === 'expired',
  }
  const changed = transcript.rewrite((message) => {
    // `map` below would build a new message even without a match, so messages that don't hold this
    // elicitation are returned as the same object.
    if (!message.content.some((item) => isElicitation(item) && item.data.id === id)) return message
    const content = message.content.map((item) =>
      isElicitation(item) && item.data.id === id
        ? { ...item, data: { ...item.data, ...outcome } }
        : item,
    )
    return { ...message, content }
  })
  return changed ? messagesChanged : []
}
