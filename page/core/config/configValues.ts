import { getAcpClient } from '../acp/connection'

// The user's settings that the backend keeps: any JSON value under any key, some of them secret.

export type ConfigMap = Readonly<Record<string, unknown>>

/** Null for a missing value. A secret is returned only as `{ maskedValue }`. */
export async function readConfig(key: string, isSecret = false): Promise<unknown> {
  const { value } = await (await getAcpClient()).qem.configRead_unstable({ key, isSecret })
  if (value === undefined || value === null) return null
  return isSecret ? { maskedValue: value } : value
}

export async function upsertConfig(key: string, value: unknown, isSecret = false): Promise<void> {
  await (await getAcpClient()).qem.configUpsert_unstable({ key, value, isSecret })
}

export async function removeConfig(key: string, isSecret: boolean): Promise<void> {
  await (await getAcpClient()).qem.configRemove_unstable({ key, isSecret })
}

export async function readAllConfig(): Promise<ConfigMap> {
  return (await (await getAcpClient()).qem.configReadAll_unstable({})).config
}
