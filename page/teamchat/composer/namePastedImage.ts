import { dateStamp } from './dateStamp'

/** Names a pasted picture after the current time, since the clipboard calls them all the same. */
export function namePastedImage(file: File, now: Date): File {
  if (file.name && file.name !== 'image.png') return file
  const type = file.type || 'image/png'
  const ending = type.split('/')[1]?.replace('jpeg', 'jpg') || 'png'
  const name = `粘贴图片-${dateStamp(now, { hasSeconds: true })}.${ending}`
  return new File([file], name, { type })
}
