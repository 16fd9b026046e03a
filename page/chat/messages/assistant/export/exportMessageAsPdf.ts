import type { ExportResult } from '../../../../../bridge/records/files'
import { getDrawnHtml } from '../../content/copiedContent'
import { buildExportHtml } from './buildExportHtml'
import { pdfExportFileName } from './exportFileNames'

interface Frame {
  title: string
  /** Formatted time of the reply. */
  timestamp: string
}

export async function exportMessageAsPdf(
  reply: HTMLElement | null,
  { title, timestamp }: Frame,
): Promise<ExportResult> {
  if (!reply) return { success: false, error: '没有可导出的内容' }
  return hostBridge.exportMessagePdf({
    html: buildExportHtml(getDrawnHtml(reply), { title, timestamp }),
    fileName: pdfExportFileName(timestamp),
  })
}
