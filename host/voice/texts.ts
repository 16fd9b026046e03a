import { appLocale } from '../settings/appLocale'

const chinese = {
  notEnabled:
    '语音服务未启用：登录 AQO 账号后自动使用内置语音服务，或在「高级设置」里填写自定义地址。',
  gatewayNeedsAddress: '网关模式需要填写自定义 TTS 地址（/api/ai/tts 只对自建网关生效）。',
  noText: '没有可朗读的文本',
  noRecording: '录音数据为空',
  unnamedVoice: '未命名音色',

  speechFailed: (status: number) => `TTS 服务异常（HTTP ${status}）`,
  voicesFailed: (status: number) => `TTS 音色列表 HTTP ${status}`,
  signInFailed: (status: number) => `语音网关登录失败（HTTP ${status}）`,

  gateway: '语音网关',
  voiceList: 'TTS 音色服务',
  service: (name: string) => `${name} 服务`,
  unreachable: (service: string, address: string, reason: string) =>
    `${service}无法连接 ${address}（${reason}）。`,
  noneReachable: (name: string, servers: readonly string[]) =>
    `${name} ${servers.length > 1 ? '主用与备用入口均不可达' : '服务不可达'}（${servers.join(' / ')}）。`,
  tunnelHint: '使用官方语音服务时，请确认其网络隧道在线。',
  unknownHost: '域名解析失败：',
  refused: '连接被拒绝：',
  timeout: '连接超时：',
  reset: '连接被重置：',
}

const english: typeof chinese = {
  notEnabled:
    'The voice service is not enabled. Sign in to your AQO account to use the built-in one, or enter an endpoint of your own under "Advanced settings".',
  gatewayNeedsAddress:
    'The gateway mode needs a TTS endpoint of your own (only such gateways have /api/ai/tts).',
  noText: 'There is no text to read aloud',
  noRecording: 'The recording is empty',
  unnamedVoice: 'Unnamed voice',

  speechFailed: (status) => `The TTS service failed (HTTP ${status})`,
  voicesFailed: (status) => `The list of TTS voices failed (HTTP ${status})`,
  signInFailed: (status) => `The sign-in to the voice gateway failed (HTTP ${status})`,

  gateway: 'The voice gateway',
  voiceList: 'The list of TTS voices',
  service: (name) => `The ${name} service`,
  unreachable: (service, address, reason) =>
    `${service} can't be reached at ${address} (${reason}). `,
  noneReachable: (name, servers) =>
    `The ${name} service can't be reached (${servers.join(' / ')}). `,
  tunnelHint: 'If you use the official voice service, check that its network tunnel is online.',
  unknownHost: 'unknown host: ',
  refused: 'connection refused: ',
  timeout: 'timeout: ',
  reset: 'connection reset: ',
}

/** Error texts of the voice services, which exist in Chinese and, for all others, in English. */
export const voiceTexts = () => (appLocale()?.startsWith('zh') ? chinese : english)
