import { defineMessages } from 'react-intl'

export const diagnosticsModalMessages = defineMessages({
  attachHint: {
    id: 'diagnosticsModal.attachHint',
    defaultMessage:
      'Paste the copied summary into the form description, then add what you did and what happened.',
  },
  cancel: { id: 'diagnosticsModal.cancel', defaultMessage: 'Cancel' },
  configSettings: {
    id: 'diagnosticsModal.configSettings',
    defaultMessage: 'Configuration settings',
  },
  contactAndCopy: {
    id: 'diagnosticsModal.contactAndCopy',
    defaultMessage: 'Copy diagnostics & contact us',
  },
  copiedMsg: {
    id: 'diagnosticsModal.copiedMsg',
    defaultMessage:
      'Summary copied to clipboard — paste it into the form description (Ctrl/Cmd+V). The bug report template is no longer sent in the URL.',
  },
  copiedTitle: { id: 'diagnosticsModal.copiedTitle', defaultMessage: 'Diagnostics copied' },
  description: {
    id: 'diagnosticsModal.description',
    defaultMessage:
      'Download a diagnostics JSON report, or copy a system-info summary and open the contact form to report the issue. A diagnostics report contains the following:',
  },
  diagnosticsErrorMsg: {
    id: 'diagnosticsModal.diagnosticsErrorMsg',
    defaultMessage: 'Failed to download diagnostics report',
  },
  diagnosticsErrorTitle: {
    id: 'diagnosticsModal.diagnosticsErrorTitle',
    defaultMessage: 'Diagnostics Error',
  },
  download: { id: 'diagnosticsModal.download', defaultMessage: 'Download' },
  downloading: { id: 'diagnosticsModal.downloading', defaultMessage: 'Downloading...' },
  logFiles: { id: 'diagnosticsModal.logFiles', defaultMessage: 'Recent log files' },
  opening: { id: 'diagnosticsModal.opening', defaultMessage: 'Opening...' },
  reportProblem: { id: 'diagnosticsModal.reportProblem', defaultMessage: 'Report a Problem' },
  sensitiveWarning: {
    id: 'diagnosticsModal.sensitiveWarning',
    defaultMessage:
      'If your session contains sensitive information, do not share the diagnostics file publicly.',
  },
  sessionMessages: {
    id: 'diagnosticsModal.sessionMessages',
    defaultMessage: 'Your current session messages',
  },
  systemInfo: { id: 'diagnosticsModal.systemInfo', defaultMessage: 'Basic system info' },
  systemInfoErrorMsg: {
    id: 'diagnosticsModal.systemInfoErrorMsg',
    defaultMessage: 'Failed to get system information',
  },
  systemInfoErrorTitle: { id: 'diagnosticsModal.systemInfoErrorTitle', defaultMessage: 'Error' },
})
