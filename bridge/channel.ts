/**
 * How one member of the bridge travels between a page and the host.
 *
 * - `request`: the page asks and waits for the answer.
 * - `message`: the page sends it and gets no answer.
 * - `sync`: blocks the page until the host answers. Only for values that its first script needs.
 */
export type MemberKind = 'request' | 'message' | 'sync'

/** Who may use a member: any window of the application, or only its chat windows. */
type Caller = 'anyWindow' | 'chatWindow'

// biome-ignore lint/suspicious/noExplicitAny: the table holds functions of every signature
type Signature = (...args: any[]) => unknown

export interface Member<Kind extends MemberKind = MemberKind, Call extends Signature = Signature> {
  readonly kind: Kind
  readonly channel: string
  readonly caller: Caller
  /** Never set: carries the signature for the type checker. */
  readonly call?: Call
}

const member =
  <Kind extends MemberKind>(kind: Kind) =>
  <Call extends Signature>(channel: string, caller: Caller = 'anyWindow'): Member<Kind, Call> => ({
    kind,
    channel,
    caller,
  })

export const request = member('request')
export const message = member('message')
export const sync = member('sync')

/**
 * A handler's answer on the wire. Errors travel as text, because the runtime would put a prefix
 * before a thrown error's message.
 */
export type Reply<Value> = { value: Value } | { error: string }
