import type { RefObject } from 'react'
import { createStore } from '../../core/store'
import type { ExtensionDraft } from '../editor/extensionDraft'
import type { EditedExtension } from './ExtensionEditor'

interface OpenExtension extends EditedExtension {
  id: string
  /** What its fields hold by now. */
  draft: RefObject<ExtensionDraft | null>
}

/**
 * The extensions that are being edited. The last one is on top: a link opens one over another. They
 * outlive the extensions page, since something can lead the window to another screen at any time.
 */
export const extensionEditors = createStore<{ open: readonly OpenExtension[] }>({ open: [] })

export function openExtensionEditor(edited: EditedExtension): void {
  const opened = { ...edited, id: crypto.randomUUID(), draft: { current: null } }
  extensionEditors.set({ open: [...extensionEditors.get().open, opened] })
}

export const closeExtensionEditor = (closedId: string): void =>
  extensionEditors.set({ open: extensionEditors.get().open.filter(({ id }) => id !== closedId) })
