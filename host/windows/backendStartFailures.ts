import type { BackendFailureKind } from '../../bridge/records/backend'
import type { ExternalBackendChoice } from '../backend/external/resolveExternalBackend'
import { errorText } from '../errors'

/** Action of a button in the error dialog. */
export type Remedy =
  /** Quits the application, unless other windows are open or schedules run in the background. */
  | 'giveUp'
  | 'useLocalBackend'
  /** Restarts the application, unless other windows are open or a message waits for this one. */
  | 'restartOnLocalBackend'
  | 'useWorkspaceFolder'

/** Error dialog for a window without a backend. */
export interface BackendProblem {
  title: string
  message: string
  detail: string
  /** The first button is the default, the last one also applies when the dialog is dismissed. */
  buttons: readonly (readonly [label: string, remedy: Remedy])[]
}

type Source = ExternalBackendChoice['source']

const quit = ['Quit', 'giveUp'] as const
const retryLocally = ['Disable External Backend & Retry', 'useLocalBackend'] as const

export const invalidEnvironment = (error: unknown): BackendProblem => ({
  title: 'External Backend Misconfigured',
  message: 'The external backend environment is invalid.',
  detail: errorText(error),
  buttons: [quit],
})

export const fingerprintWithoutHttps: BackendProblem = {
  title: 'External Backend Misconfigured',
  message: 'Certificate fingerprint requires an HTTPS external backend URL.',
  detail: 'Use an https:// URL or remove the configured certificate fingerprint.',
  buttons: [retryLocally, quit],
}

export function missingRemoteFolder(source: Source): BackendProblem {
  const useWorkspace = ['使用 /workspace 继续', 'useWorkspaceFolder'] as const
  const explanation =
    '「使用 /workspace 继续」= 写入 /workspace（HOX 站点的默认目录），之后可在 设置 → 账号 → HOX 账号 里改。'
  return {
    title: 'HOX 需要远程工作目录',
    message:
      'HOX mode needs a remote work directory. HOX sites use /workspace (the server default), or connect with account & password so the server returns it. Local paths such as /Users/... do not exist on the HOX host.',
    ...(source === 'env'
      ? {
          detail: `${explanation}当前后端由环境变量 QEM_EXTERNAL_BACKEND 指定，只能改这个目录或退出。`,
          buttons: [useWorkspace, quit],
        }
      : {
          detail: `${explanation}「临时切回本机模式」= 先不回连 HOX，进入界面后在 设置 → 账号 → HOX 账号 补填再连。`,
          buttons: [useWorkspace, ['临时切回本机模式', 'useLocalBackend'], quit],
        }),
  }
}

export function failedCheck(
  source: Source,
  check: { baseUrl: string; failure: string; kind: BackendFailureKind },
): BackendProblem {
  const unauthorized = check.kind === 'unauthorized'
  const restart = unauthorized ? '切回本机后端并重启' : '禁用外部后端并重试'
  const leave = ['退出', 'giveUp'] as const
  return {
    title: unauthorized ? 'HOX 访问令牌已失效' : 'External Backend Unreachable',
    message: unauthorized
      ? 'HOX 站点拒绝了本次连接：访问令牌无效或已过期。'
      : `Could not connect to external backend at ${check.baseUrl}`,
    ...(source === 'env'
      ? { detail: check.failure, buttons: [leave] }
      : {
          detail: `${check.failure}\n\n切回本机后端 = 不再连 HOX，改用本机引擎；会话记录与本机设置都会保留，重启后生效。`,
          buttons: [[restart, 'restartOnLocalBackend'], leave],
        }),
  }
}

export const invalidExternalUrl = (source: Source, detail: string): BackendProblem => ({
  title: 'External Backend Misconfigured',
  message: 'The external backend URL is invalid.',
  detail,
  buttons: source === 'env' ? [quit] : [retryLocally, quit],
})

export const failedLocalStart = (error: unknown): BackendProblem => ({
  title: 'Qem Failed to Start',
  message: 'The backend server failed to start.',
  detail: [
    'Backend: qem serve',
    'Readiness check: HTTPS GET /status',
    `Startup error:\n${errorText(error)}`,
  ].join('\n\n'),
  buttons: [['OK', 'giveUp']],
})
