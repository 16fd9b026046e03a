const clean = (time: string) => time.replace(/[^\w-]+/g, '-')

export const pdfExportFileName = (time: string) =>
  `qem-reply-${clean(time).replace(/^-+|-+$/g, '') || 'message'}.pdf`

export const markdownExportFileName = (time: string) => `qem-reply-${clean(time) || 'message'}.md`
