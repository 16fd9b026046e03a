import { defineMessages } from 'react-intl'

export const aqoCertMessages = defineMessages({
  dialogDesc: {
    id: 'aqoCert.dialogDesc',
    defaultMessage: 'Rendered from your AQO identity. Export as A4 PDF for printing.',
  },
  export: { id: 'aqoCert.export', defaultMessage: 'Export PDF' },
  exportFailed: { id: 'aqoCert.exportFailed', defaultMessage: 'Export failed' },
  exported: { id: 'aqoCert.exported', defaultMessage: 'Saved' },
  exporting: { id: 'aqoCert.exporting', defaultMessage: 'Exporting…' },
  openInBrowser: { id: 'aqoCert.openInBrowser', defaultMessage: 'Open in browser' },
})
