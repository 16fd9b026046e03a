import { defineMessages } from 'react-intl'

export const wechatSectionMessages = defineMessages({
  bindingFailed: { id: 'wechatSection.bindingFailed', defaultMessage: 'Binding failed' },
  boundAccount: { id: 'wechatSection.boundAccount', defaultMessage: 'Bound account' },
  cancelQr: { id: 'wechatSection.cancelQr', defaultMessage: 'Cancel' },
  confirmUnbind: { id: 'wechatSection.confirmUnbind', defaultMessage: 'Confirm unbind' },
  description: {
    id: 'wechatSection.description',
    defaultMessage:
      'Bind your personal WeChat by scanning a QR code. Once bound, messages you send in WeChat are handled by qem and replies are sent back to WeChat.',
  },
  gatewayStatus: { id: 'wechatSection.gatewayStatus', defaultMessage: 'Gateway status' },
  lastError: { id: 'wechatSection.lastError', defaultMessage: 'Last error' },
  loadStatusFailed: {
    id: 'wechatSection.loadStatusFailed',
    defaultMessage: 'Failed to load gateway status',
  },
  qrExpired: { id: 'wechatSection.qrExpired', defaultMessage: 'QR code expired' },
  rebind: { id: 'wechatSection.rebind', defaultMessage: 'Re-bind' },
  regenerateQr: { id: 'wechatSection.regenerateQr', defaultMessage: 'Generate again' },
  scanToBind: { id: 'wechatSection.scanToBind', defaultMessage: 'Scan to bind' },
  scannedConfirmOnPhone: {
    id: 'wechatSection.scannedConfirmOnPhone',
    defaultMessage: 'Scanned — confirm the login on your phone',
  },
  sessionExpired: {
    id: 'wechatSection.sessionExpired',
    defaultMessage: 'WeChat session expired — re-bind required',
  },
  sessionExpiredHelp: {
    id: 'wechatSection.sessionExpiredHelp',
    defaultMessage:
      'WeChat revoked this login. Generate a new QR code to re-bind; history is kept.',
  },
  startGateway: { id: 'wechatSection.startGateway', defaultMessage: 'Start' },
  statusRunning: { id: 'wechatSection.statusRunning', defaultMessage: 'Running' },
  statusStopped: { id: 'wechatSection.statusStopped', defaultMessage: 'Stopped' },
  stopGateway: { id: 'wechatSection.stopGateway', defaultMessage: 'Stop' },
  tipFiles: {
    id: 'wechatSection.tipFiles',
    defaultMessage:
      'Ask the assistant to produce documents (quotes, reports, spreadsheets) — the result files are delivered back to WeChat automatically.',
  },
  tipHandoff: {
    id: 'wechatSection.tipHandoff',
    defaultMessage:
      'Send 「转接」 (handoff) to take over the most recently active desktop session and keep working from your phone; send 「结束转接」 to switch back (also auto-reverts after 12 hours).',
  },
  tipHandoffBusy: {
    id: 'wechatSection.tipHandoffBusy',
    defaultMessage:
      'While a long task is running on the desktop, messages you send are injected into that task instead of interrupting it.',
  },
  tipMessages: {
    id: 'wechatSection.tipMessages',
    defaultMessage:
      'Text, voice, images and files all work — qem processes them and replies; images are understood visually, files land in the session directory.',
  },
  title: { id: 'wechatSection.title', defaultMessage: 'WeChat' },
  unbind: { id: 'wechatSection.unbind', defaultMessage: 'Unbind' },
  usageTipsTitle: {
    id: 'wechatSection.usageTipsTitle',
    defaultMessage: 'Tips for chatting with the assistant in WeChat',
  },
  waitingForScan: { id: 'wechatSection.waitingForScan', defaultMessage: 'Waiting for scan…' },
})
