interface Known {
  isImage: boolean
  /** The platform has removed the file. */
  expired: boolean
  serverPreview?: string
  /** Of the copy on this computer. */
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

/** What stands in the place of a message's picture; undefined for files that are none. */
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
