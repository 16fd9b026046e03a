import type { IpcRenderer } from 'electron'
import type { Member, Reply } from '../channel'
import type { Call } from '../hostBridge'
import { type MemberName, members } from '../members'

type HostChannel = Pick<IpcRenderer, 'invoke' | 'send' | 'sendSync'>

export type MemberCalls = { [Name in MemberName]: Call<Name> }

/** Builds the function for each member of the bridge. */
export function memberCalls(host: HostChannel): MemberCalls {
  const calls = Object.entries(members).map(([name, member]) => [name, callOf(host, member)])
  // `Object.fromEntries` loses the signatures that the members table declares.
  return Object.fromEntries(calls) as MemberCalls
}

function callOf(host: HostChannel, { kind, channel }: Member) {
  if (kind === 'message') return (...args: unknown[]) => host.send(channel, ...args)
  if (kind === 'sync') return (...args: unknown[]) => host.sendSync(channel, ...args)
  return async (...args: unknown[]) => {
    const reply: Reply<unknown> = await host.invoke(channel, ...args)
    if ('error' in reply) throw new Error(reply.error)
    return reply.value
  }
}
