import type { Input, Rectangle } from 'electron'

/** Messages from a frame to the host process, some of which get an asynchronous answer. */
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
      /** Undefined unless the focus has just changed. */
      focused: boolean | undefined
      bounds: Rectangle
      screen: Rectangle
      scaleFactor: number
    }

/** Questions that block the page until the host process answers. */
export type PageQuestion =
  | { type: 'sendSync'; channel: string; args: unknown[] }
  /** Does the host process consume the key before the page sees it? */
  | { type: 'key'; input: Input }
  /** Is a key that the page didn't handle an accelerator? */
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

/** A message or question together with the frame that sent it. */
export type FromFrame<Content> = Content & { url: string; isMainFrame: boolean; id?: number }

/** Messages from the host process: the answer to the message with this id, or an event. */
export type HostMessage =
  | { id: number; value: unknown }
  | { id: number; error: string }
  | { channel: string; args: unknown[] }
