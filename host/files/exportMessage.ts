import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import { BrowserWindow, dialog } from 'electron'
import type { ExportFileRequest, ExportPdfRequest, ExportResult } from '../../bridge/records/files'
import { errorText } from '../errors'

/** Pictures that take longer than this to load are left out. */
const loadTimeoutMs = 10_000

export function exportMessageFile(
  parent: BrowserWindow,
  { content, fileName, extension }: ExportFileRequest,
): Promise<ExportResult> {
  const ending = extension?.replace(/^\./, '') || 'md'
  return exportTo(
    parent,
    {
      title: 'Export message',
      defaultPath: fileName || `qem-reply.${ending}`,
      filters: [{ name: ending.toUpperCase(), extensions: [ending] }],
    },
    async () => content,
  )
}

export function exportMessagePdf(
  parent: BrowserWindow,
  { html, fileName, margins }: ExportPdfRequest,
): Promise<ExportResult> {
  return exportTo(
    parent,
    {
      title: 'Export message as PDF',
      defaultPath: fileName || 'qem-message.pdf',
      filters: [{ name: 'PDF', extensions: ['pdf'] }],
    },
    () => printToPdf(html, margins ?? { top: 0.5, bottom: 0.5, left: 0.5, right: 0.5 }),
  )
}

async function exportTo(
  parent: BrowserWindow,
  options: Electron.SaveDialogOptions,
  makeContent: () => Promise<string | Buffer>,
): Promise<ExportResult> {
  const { canceled, filePath } = await dialog.showSaveDialog(parent, options)
  if (canceled || !filePath) return { success: false, canceled: true }
  try {
    await writeFile(filePath, await makeContent())
    return { success: true, filePath }
  } catch (error) {
    return { success: false, error: errorText(error) }
  }
}

async function printToPdf(
  html: string,
  margins: NonNullable<ExportPdfRequest['margins']>,
): Promise<Buffer> {
  // Loads from a file, as a long message with pictures exceeds the length limit of a data: URL.
  const folder = await mkdtemp(join(tmpdir(), 'qem-export-'))
  const view = new BrowserWindow({
    show: false,
    webPreferences: { offscreen: true, sandbox: true, javascript: false },
  })
  try {
    const page = join(folder, 'message.html')
    await writeFile(page, `\ufeff${html}`)
    await Promise.race([view.loadFile(page), delay(loadTimeoutMs, undefined, { ref: false })])
    // `preferCSSPageSize` respects a document with its own paper size.
    const options = { printBackground: true, preferCSSPageSize: true, margins }
    return await view.webContents.printToPDF(options)
  } finally {
    view.destroy()
    await rm(folder, { recursive: true, force: true })
  }
}
