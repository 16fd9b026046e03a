import { downscaleImageDataUrl } from '../../core/chat/downscaleImage'
import { dateStamp } from './dateStamp'

const screenshotMaxBytes = 8 * 2 ** 20
const smaller = { longestSide: 2560, quality: 0.92 }

export const screenshotFileName = (time: Date) =>
  `截图-${dateStamp(time, { hasSeconds: false })}.png`

export function decodeDataUrl(url: string): { bytes: Uint8Array<ArrayBuffer>; mime: string } {
  if (!url.startsWith('data:')) throw new Error('Not a data URL')
  const comma = url.indexOf(',')
  if (comma < 0) throw new Error('Malformed data URL')
  const header = url.slice('data:'.length, comma)
  const payload = url.slice(comma + 1)
  const content = header.includes(';base64') ? atob(payload) : decodeURIComponent(payload)
  return {
    bytes: Uint8Array.from(content, (character) => character.charCodeAt(0)),
    mime: header.split(';')[0] || 'application/octet-stream',
  }
}

/** Turns a screenshot into a file. Above 8 MiB it becomes a smaller JPEG. */
export async function screenshotToFile(url: string, name: string): Promise<File> {
  const { bytes, mime } = decodeDataUrl(url)
  if (bytes.length <= screenshotMaxBytes) return new File([bytes], name, { type: mime })
  const jpeg = decodeDataUrl(await downscaleImageDataUrl(url, smaller))
  return new File([jpeg.bytes], name.replace(/\.png$/i, '.jpg'), { type: jpeg.mime })
}
