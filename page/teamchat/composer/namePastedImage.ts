import { dateStamp } from './dateStamp'

/** The system calls all pictures of its clipboard the same. */
export function namePastedImage(file: File, now: Date): File {
  if (file.name && file.name !== 'image.png') return file
  const type = file.type || 'image/png'
  const ending = type.split('/')[1]?.replace('jpeg', 'jpg') || 'png'
  const name = `粘贴图片-${dateStamp(now, { hasSeconds: true })}.${ending}`
  return new File([file], name, { type })
}
