interface Known {
  isImage: boolean
  /** True when the platform has removed the file. */
  expired: boolean
  serverPreview?: string
  /** Picture from the copy on this computer. */
  localPreview?: string
  downloadedPath?: string
  localMissing?: boolean
  /** Why the platform's picture can't be shown. */
  failure?: unknown
}

export type ImagePreview =
  | { kind: 'image'; src: string; from: 'server' | 'local' }
  | { kind: 'pending-server' }
  | { kind: 'pending-local'; path: string }
  | { kind: 'cleaned'; localCopyMissing: boolean }
  | { kind: 'failed'; reason: unknown }

/** Chooses the picture or placeholder for a message's file; undefined when it isn't an image. */
export function resolveImagePreview(known: Known): ImagePreview | undefined {
  const { isImage, expired, serverPreview, localPreview, downloadedPath: path, failure } = known
  if (!isImage) return undefined
  if (serverPreview) return { kind: 'image', src: serverPreview, from: 'server' }
  if (localPreview) return { kind: 'image', src: localPreview, from: 'local' }
  if (!expired && !failure) return { kind: 'pending-server' }
  if (path && !known.localMissing) return { kind: 'pending-local', path }
  return expired
    ? { kind: 'cleaned', localCopyMissing: Boolean(path) }
    : { kind: 'failed', reason: failure }
}
