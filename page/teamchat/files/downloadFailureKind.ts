import { AqoToolError } from '../../core/aqo/callAqoTool'
import { getErrorMessage } from '../../core/errors'
import type { ColabFileState } from '../client/downloads'

const saysGone = /过期|清理|不存在|丢失|not found|notfound|404/i

/** Whether a download has failed, and whether a retry could help: not when the file is gone. */
export function downloadFailureKind(
  state: ColabFileState | undefined,
  expired: boolean,
): 'gone' | 'failed' | undefined {
  if (state?.status !== 'error') return undefined
  const { error } = state
  const isUnknown = error instanceof AqoToolError && error.code === 'notfound'
  return expired || isUnknown || saysGone.test(getErrorMessage(error)) ? 'gone' : 'failed'
}
