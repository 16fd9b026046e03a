import type { Input, Rectangle } from 'electron'

/** What a frame of a page tells the host process, or asks it and waits without standing still. */
export type PageMessage =
  | { type: 'send' | 'invoke'; channel: string; args: unknown[] }
  | { type: 'permission'; permission: Permission; mediaTypes?: MediaType[] }
  | { type: 'permission-check'; permission: string; mediaType?: MediaType }
  | { type: 'context-menu'; params: ContextMenu }
  | WindowReport

export type WindowReport =
  | { type: 'back-button' }
  | {
      type: 'window'
      /** Only when that has just changed. */
      focused: boolean | undefined
      bounds: Rectangle
      screen: Rectangle
      scaleFactor: number
    }

/** What a page asks the host process while it stands still. */
export type PageQuestion =
  | { type: 'sendSync'; channel: string; args: unknown[] }
  /** Is the key taken before the page sees it? */
  | { type: 'key'; input: Input }
  /** Is a key that the page left alone the accelerator of something? */
  | { type: 'accelerator'; input: Input }

export type MediaType = 'audio' | 'video'

export type Permission = 'media' | 'geolocation' | 'clipboard-read' | 'clipboard-sanitized-write'

interface ContextMenu {
  x: number
  y: number
  linkURL: string
  selectionText: string
  isEditable: boolean
}

/** Each message and question says where it comes from. */
export type FromFrame<Content> = Content & { url: string; isMainFrame: boolean; id?: number }

/** What the host process sends: an answer to the message with this id, or an event. */
export type HostMessage =
  | { id: number; value: unknown }
  | { id: number; error: string }
  | { channel: string; args: unknown[] }
