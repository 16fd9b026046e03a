import { readAgentCapabilities } from '../../../protocol/acpMeta'
import { getInitializeResponse } from '../acp/connection'

export const getServerCapabilities = async () =>
  readAgentCapabilities((await getInitializeResponse()).agentCapabilities?._meta)
