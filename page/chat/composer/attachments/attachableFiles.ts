import { createEntryId, type DroppedFile } from './attachmentStore'

/** Whether browsers can decode the image. Others, such as TIFF scans, are attached as documents. */
export const isPicture = ({ type }: { type: string }) =>
  /^image\/(png|jpeg|gif|webp|avif|bmp|svg\+xml|x-icon|vnd\.microsoft\.icon)$/.test(type)

/**
 * Creates the entry of an attached file. Documents are sent as their path, so a document without
 * one gets the error text that `explain` returns.
 */
export function describeFile(
  origin: 'dropped' | 'picked',
  file: File,
  explain: (error?: unknown) => string,
): DroppedFile {
  const { name, type } = file
  const isImage = isPicture(file)
  const entry = { id: createEntryId(origin), path: '', name, type, isImage, isLoading: isImage }
  try {
    const path = hostBridge.getPathForFile(file)
    return path || isImage ? { ...entry, path } : { ...entry, error: explain() }
  } catch (error) {
    console.error('Error processing file:', name, error)
    return { ...entry, isImage: false, isLoading: false, error: explain(error) }
  }
}
