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
  // The element's direction decides on which side its tables begin.
  const html = `<div dir="${reply.dir}">${getDrawnHtml(reply)}</div>`
  return hostBridge.exportMessagePdf({
    html: buildExportHtml(html, { title, timestamp }),
    fileName: pdfExportFileName(timestamp),
  })
}
